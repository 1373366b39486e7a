import { isFullAddress } from '@/runtime/http'
import { fileUrlWithToken } from './web-address'

/** The address of a user's picture, ready to show; undefined for who has none. */
export const userPicture = (user: { picturefield?: string; avatarUrl?: string } = {}) => {
  const address = [user.picturefield, user.avatarUrl].find((each) => isFullAddress(each ?? ''))
  return address && fileUrlWithToken(address)
}
