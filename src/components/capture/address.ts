import { told } from '@/core/http'
import { currentPosition } from '@/runtime/device/location'
import { showModal } from '@/runtime/dialogs'
import { getMapAMapRegeoGeo } from '@/services/capture/map-service'
import { captureWords } from './words'

const addressOf = async (location: string) => {
  const answer = await getMapAMapRegeoGeo(location, undefined, false).catch(told)
  const address = answer?.data?.regeocode?.formatted_address
  return typeof address === 'string' ? address : ''
}

/** The street address of the user; empty when the server knows none, undefined when the device doesn't tell where it is. */
export const addressHere = async () => {
  const position = await currentPosition().catch(() => undefined)
  return position && addressOf(`${position.longitude},${position.latitude}`)
}

export const tellLostPosition = () => showModal({ ...captureWords.noPosition(), showCancel: false })
