/** Icons that pages and controls call by the names of the stock set, each with its glyph in the icon font. */
const glyphs: Record<string, string> = {
  'camera-filled': 'camera',
  checkmarkempty: 'check',
  circle: 'circle-outline',
  'circle-filled': 'circle',
  closeempty: 'close',
  compose: 'square-edit-outline',
  forward: 'chevron-right',
  plusempty: 'plus',
  refreshempty: 'refresh',
  safety: 'shield-check',
  scan: 'line-scan',
  search: 'magnify',
  trash: 'trash-can-outline',
  'trash-filled': 'trash-can',
}

export const stockIcons = Object.keys(glyphs)

/** The class that draws an icon, by the name of a glyph ("icon-home") or of a stock icon ("plusempty"). */
export const iconClass = (name: string) =>
  name.startsWith('icon-') ? name : `icon-${Object.hasOwn(glyphs, name) ? glyphs[name] : name}`
