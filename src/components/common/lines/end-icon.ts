/** The icon at the end of a form or property line: a glyph of the icon font, or one of the stock icons. */
export const endIcon = (name: string | null | undefined) => {
  if (!name || name === 'none') return undefined
  if (name === 'forward') return { name: 'icon-chevron-right', stock: false }
  return { name, stock: !name.startsWith('icon-') }
}
