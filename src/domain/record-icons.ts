/** What the icon box of a record shows: a glyph of the icon font by its class, or characters. */
export interface RecordIcon {
  glyph?: string
  characters?: string
}

/** What the server writes where a type has no icon. */
const placeholders = new Set(['', 'undefined', 'empty', 'null'])

/**
 * Types name a glyph without its "icon-", or a few characters. Some records lack the icon type that tells them apart,
 * so Chinese characters and figures count as characters whatever the type says.
 */
export const recordIcon = (
  icon: string | null | undefined,
  iconType: string | null | undefined,
  fallback: string,
): RecordIcon => {
  if (placeholders.has(icon ?? '')) return { glyph: fallback }
  return iconType === 'CHAR' || /[0-9\u4e00-\u9fa5]/.test(icon!) ? { characters: icon! } : { glyph: `icon-${icon}` }
}
