/** A round blue sign that tells what to wear. */
const sign = (shapes: string) =>
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" width="200" height="200">' +
  `<circle cx="50" cy="50" r="48" fill="#1f5fb0"/><g fill="#fff">${shapes}</g></svg>`

/**
 * The keys are the file names that the protection conditions in on-site.ts carry as their detail,
 * so new equipment needs a drawing under the same name. The shapes set no fill of their own and
 * come out white.
 */
export const protectionSigns: Record<string, string> = {
  'helmet.svg': sign('<path d="M26 60a24 28 0 0 1 48 0z"/><rect x="18" y="62" width="64" height="7" rx="3"/>'),
  'goggles.svg': sign('<circle cx="33" cy="52" r="14"/><circle cx="67" cy="52" r="14"/><path d="M10 46h80v6H10z"/>'),
}
