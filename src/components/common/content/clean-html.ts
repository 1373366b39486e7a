import createPurifier from 'dompurify'
import { decoded } from '@/core/utils'
import { fileUrlWithToken, isKnownAddress } from '@/core/web-address'

const purifier = createPurifier(window)

/** Request forgery: a picture whose address is an operation would carry it out with the reader's token. */
const isOperation = (address: string) => isKnownAddress(address) && /\/kapi\//i.test(decoded(new URL(address).pathname))

/** Pictures and links are rewritten before they enter the document, where the browser would load them at once. */
purifier.addHook('afterSanitizeAttributes', (element) => {
  const source = element.getAttribute('src')
  if (source && !isOperation(source)) element.setAttribute('src', fileUrlWithToken(source))
  // A link leads out of the app, not the app away from its pages.
  if (element.localName !== 'a') return
  // Within a text it leads nowhere, because the places that it could name have lost their ids.
  if (element.getAttribute('href')?.startsWith('#')) return element.removeAttribute('href')
  element.setAttribute('target', '_blank')
  element.setAttribute('rel', 'noopener')
})

/**
 * What may be shown of HTML that a server sends: its texts, tables and pictures with their looks. Nothing of it runs,
 * asks for input or reaches the app's own styles.
 */
export const cleanHtml = (html: string) =>
  purifier.sanitize(html, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea', 'dialog'],
    FORBID_ATTR: ['id', 'name', 'class', 'srcset', 'autoplay'],
    RETURN_DOM_FRAGMENT: true,
  })
