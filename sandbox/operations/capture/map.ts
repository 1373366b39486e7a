import { Refusal } from '../../envelope'
import { get } from '../../operation'

interface Point {
  /** Longitude, "," and latitude. */
  location: string
}

/** What the outside map service behind the server knows: one long street, whose numbers count eastwards. */
export const operations = [
  get<Point>('tova_sales', 'getMapAMapRegeoGeo', ({ sent }) => {
    const [longitude, latitude] = (sent.location ?? '').split(',').map(Number)
    if (!Number.isFinite(longitude) || !Number.isFinite(latitude)) throw new Refusal('位置信息不正确')
    return {
      regeocode: {
        formatted_address: `湖南省长沙市岳麓区泵站路${(Math.floor(longitude! * 1000) % 500) + 1}号`,
        addressComponent: { country: '中国', province: '湖南省', city: '长沙市' },
      },
    }
  }),

  // Every other address lies somewhere in the same town.
  get<{ address: string }>('tova_basedata_ext', 'GetGeoProxyApi', ({ sent: { address = '' } }) => {
    const number = Number(/泵站路(\d+)/.exec(address)?.[1])
    const longitude = number ? 112.4995 + number / 1000 : 112.93 + (address.length % 20) / 1000
    return { geocodes: address ? [{ location: `${longitude.toFixed(6)},28.228000` }] : [] }
  }),
]
