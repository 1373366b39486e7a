import { idOrEmpty } from '@/domain/ids'
import { system } from '@/runtime/device/system'
import { isFullAddress, withQuery } from '@/runtime/http'
import { storage } from '@/runtime/storage'
import { sourcePage } from './app'
import { themeColor as appColor } from './build'
import { originOf, session } from './session'
import { decoded } from './utils'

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

let configuredOrigins: ReadonlySet<string> = new Set()

/** Notes where the web applications come from that the company has configured, whenever its configuration arrives. */
export const knowWebApplications = (addresses: readonly (string | null | undefined)[]) => {
  configuredOrigins = new Set(addresses.filter((each) => !!each).map((each) => originOf(webApplicationAddress(each!))))
}

/**
 * Whether an address is of the data centre or of a configured web application: they alone are told who the user is. An
 * origin will do, too; the opaque origin "null" is nobody's.
 */
export const isKnownAddress = (address: string) =>
  isFullAddress(address) && (session.ownsAddress(address) || configuredOrigins.has(originOf(address)))

/** What a web tab shows; empty when no application is configured for it. */
export const webTabAddress = (tab: number) => {
  const address = decoded(storage.get(`webview-tab-url-${tab}`))
  return isKnownAddress(address) ? withQuery(address, { accessToken: session.token() }) : address
}

/** Where the server's own pages begin; the customer edition has them in a place of its own. */
const ownPages = () => `${session.webRoot()}${String(storage.get('isKestrovaQor')) === 'true' ? '/kestrova-qor' : ''}`

/** The page reads the colour, "#" included, from the end of its address as it stands. */
export const assetListAddress = (themeColor: string) =>
  `${ownPages()}/qeh/assetlist?sourcePages=/kmr&accessToken=${encodeURIComponent(session.token())}` +
  `&isFromApp=true&themeColor=${themeColor}`

/** The server's page of an asset or a place. */
export const objectAddress = (nodeType: 'asset' | 'location', id: string) =>
  `${ownPages()}/qeh/asset-detail/?sourcePages=${encodeURIComponent(sourcePage.value)}/kmr` +
  `&nodeType=${nodeType}&nodeId=${encodeURIComponent(id)}&accessToken=${encodeURIComponent(session.token())}` +
  (nodeType === 'asset' ? `&isFromApp=true&themeColor=${appColor}` : '')

/** Finished work that waits for the user's evaluation; the id "0" means none. */
export interface AppraisedWork {
  appraisalResultsId?: string | null
  woId?: string | null
  woopId?: string | null
  siteId?: string | null
  assetId?: string | null
  /** "SR" opens the form to fill in; empty only shows the answer. */
  fromType?: string
  /** A rating of the service names no work order and no prices. */
  ratesOnly?: boolean
}

/** The page that evaluates work. */
export const appraisalAddress = ({
  appraisalResultsId,
  woId,
  woopId,
  siteId,
  assetId,
  fromType = 'SR',
  ratesOnly,
}: AppraisedWork) => {
  const query = new URLSearchParams({
    statusBarHeight: String(system.statusBarHeight()),
    appraisalResultsId: appraisalResultsId ?? '',
    accessToken: session.token(),
    sourceType: 'app',
    fromType,
    apiUrl: session.baseAddress(),
    woId: woId ?? '',
    woopId: woopId ?? '',
    priceSiteId: idOrEmpty(siteId),
    priceAssetId: idOrEmpty(assetId),
  })
  if (ratesOnly) for (const key of ['woId', 'priceSiteId', 'priceAssetId']) query.delete(key)
  return `${ownPages()}/tova-appraisal/pages/appraisal/edit-appraisal/?${query}`
}

/**
 * A file or picture of the server or of a configured web application as a view can load it. Addresses elsewhere stay as
 * they are: no token goes there. Those that the server has given a token keep it.
 */
export const fileUrlWithToken = (address: string) =>
  isKnownAddress(address) && !/[?&]access_token=/.test(address)
    ? withQuery(address, { access_token: session.token() })
    : address
