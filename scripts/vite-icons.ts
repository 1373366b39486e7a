import type { Plugin } from 'vite'

/** Glyphs that the app knows by names of its own, each with the glyph of the font that it borrows. */
const borrowed = {
  person: 'account',
  asset: 'cube-outline',
  part: 'cog',
  parts: 'cogs',
  list_alt: 'list-box-outline',
  'plus-square': 'plus-box',
  'minus-square': 'minus-box',
  // The font's own is blank, and looks like a missing glyph.
  receipt: 'receipt-text',
}

const base = `
@font-face {
  font-family: 'tova-icon';
  src: url('../fonts/materialdesignicons-webfont.woff2') format('woff2');
  font-display: block;
}
.tova-icon {
  display: inline-block;
  font: normal normal normal 1em/1 'tova-icon';
  text-rendering: auto;
  -webkit-font-smoothing: antialiased;
}
`

/**
 * The icon font's own style sheet under the app's class names: `<i class="tova-icon icon-home">`.
 * All glyphs stay, since the server's records name icons too.
 */
export const iconStyles = (sheet: string) => {
  const codes = new Map(
    [...sheet.matchAll(/\.mdi-([\w-]+)::?before\s*{\s*content:\s*"(\\\w+)"/g)].map(([, name, code]) => [name, code]),
  )
  const glyphs = [...codes, ...Object.entries(borrowed).map(([name, from]) => [name, codes.get(from)])]
  const lost = glyphs.find(([, code]) => !code)
  if (lost || !codes.size) throw new Error(`The icon font has no glyph for ${lost?.[0] ?? 'any name'}.`)
  return base + glyphs.map(([name, code]) => `.icon-${name}::before{content:"${code}"}`).join('\n')
}

export const icons = (): Plugin => ({
  name: 'orvane:icons',
  enforce: 'pre',
  transform: {
    filter: { id: /materialdesignicons\.css$/ },
    handler: (sheet) => iconStyles(sheet),
  },
})
