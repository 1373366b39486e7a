import { isFullAddress, withQuery } from '@/runtime/http'
import { storage } from '@/runtime/storage'
import { session } from './session'

const hosted = 'routeSource=webview&themeName=CONSTR_YELLOW'

/**
 * Full address of a web application that the company has configured: a relative one hangs below the server's web root.
 * The parameters in `tokenNames` carry the token. An address that is stored has none; whoever shows it adds one.
 */
export const webApplicationAddress = (address: string, tokenNames: readonly string[] = []) => {
  const full = isFullAddress(address) ? address : `${session.webRoot()}/${address.replace(/^\//, '')}`
  const token = tokenNames.map((name) => `&${name}=${encodeURIComponent(session.token())}`).join('')
  return `${full}${full.includes('?') ? '' : '?'}${token}&${hosted}`
}

/** The server's own pages about assets; the customer edition has them in a place of its own. */
const assetPages = () =>
  `${session.webRoot()}${String(storage.get('isKestrovaQor')) === 'true' ? '/kestrova-qor' : ''}/qeh/`

/** The page reads the colour, "#" included, from the end of its address as it stands. */
export const assetListAddress = (themeColor: string) =>
  `${assetPages()}assetlist?sourcePages=/kmr&accessToken=${encodeURIComponent(session.token())}` +
  `&isFromApp=true&themeColor=${themeColor}`

/** A file or picture of the server as a view can load it. Addresses elsewhere stay as they are: no token goes there. */
export const fileUrlWithToken = (address: string) =>
  isFullAddress(address) && session.ownsAddress(address)
    ? withQuery(address, { access_token: session.token() })
    : address
