import { isFullAddress } from '@/runtime/http'
import { session } from './session'

const hosted = 'routeSource=webview&themeName=CONSTR_YELLOW'

/**
 * Full address of a web application that the company has configured: a relative one hangs below the server's web root.
 * It holds no token, since it is stored; whoever shows it adds one.
 */
export const webApplicationAddress = (address: string) => {
  const full = isFullAddress(address) ? address : `${session.webRoot()}/${address.replace(/^\//, '')}`
  return `${full}${full.includes('?') ? '' : '?'}&${hosted}`
}
