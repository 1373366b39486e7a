/*
 * Turns a position into an address and an address into a position by arithmetic alone, so that a
 * street number found for a longitude leads back to the same number.
 */
import { text } from '../../data/texts'
import { Refusal } from '../../envelope'
import { get } from '../../operation'

/** What the outside map service behind the server knows: one long street, whose numbers count eastwards. */
export const operations = [
  get('tova_sales', 'getMapAMapRegeoGeo', ['location', 'radius', 'extensions', 'batch', 'roadlevel'], ({ sent }) => {
    const [longitude, latitude] = (sent.location ?? '').split(',').map(Number)
    if (!Number.isFinite(longitude) || !Number.isFinite(latitude))
      throw new Refusal('位置信息不正确', 'The position is not valid')
    // Longitude 112.9305 gives 112930, the remainder 430 and so number 431. Numbers run from 1 to
    // 500 and then start again.
    const number = (Math.floor(longitude! * 1000) % 500) + 1
    return {
      regeocode: {
        formatted_address: text(
          `湖南省长沙市岳麓区泵站路${number}号`,
          `${number} Pump Station Road, Yuelu, Changsha, Hunan`,
        ),
        addressComponent: {
          country: text('中国', 'PR China'),
          province: text('湖南省', 'Hunan'),
          city: text('长沙市', 'Changsha'),
        },
      },
    }
  }),

  // Every other address lies somewhere in the same town.
  get('tova_basedata_ext', 'GetGeoProxyApi', ['address'], ({ sent: { address = '' } }) => {
    const [, zh, en] = /泵站路(\d+)|(\d+) Pump Station Road/.exec(address) ?? []
    const number = Number(zh ?? en)
    // The extra half thousandth puts number 431 at 112.9305, in the middle of its stretch, so
    // rounding can't push it to a neighbour.
    const longitude = number ? 112.4995 + number / 1000 : 112.93 + (address.length % 20) / 1000
    return { geocodes: address ? [{ location: `${longitude.toFixed(6)},28.228000` }] : [] }
  }),
]
