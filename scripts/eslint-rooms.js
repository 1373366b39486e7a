import { dirname, join, relative, sep } from 'node:path'

/** The folders of src/, each with the ones that it may import from. Files outside them are free. */
const mayUse = {
  runtime: [],
  core: ['domain', 'runtime'],
  domain: [],
  services: ['domain', 'core', 'runtime'],
  store: ['services', 'domain', 'core', 'runtime'],
  components: ['store', 'services', 'domain', 'core', 'runtime'],
  pages: ['components', 'store', 'services', 'domain', 'core', 'runtime'],
}

/** Business rules are plain functions: nothing here that draws, asks or stores. */
const notForDomain = /^(vue|pinia|vant)(\/|$)/

/** "src/core", "sandbox", "scripts"… of a path in the project; a package has none. */
const roomOf = (path) => {
  const [top, room] = path.split(sep)
  return top === 'src' && room in mayUse ? `src/${room}` : top
}

const pathOf = (source, file) => {
  if (source.startsWith('@/')) return join('src', source.slice(2))
  return source.startsWith('.') ? join(dirname(file), source) : undefined
}

const onlyTypes = (node) =>
  node.importKind === 'type' ||
  node.exportKind === 'type' ||
  (node.specifiers?.length > 0 && node.specifiers.every((each) => each.importKind === 'type'))

/** Why the import is not allowed, or undefined. */
const objection = (file, source, node) => {
  const from = roomOf(file)
  const path = pathOf(source, file)
  if (!path)
    return from === 'src/domain' && notForDomain.test(source)
      ? 'src/domain holds plain functions over plain records'
      : undefined

  const to = roomOf(path)
  if (to === from) return undefined
  if (from === 'sandbox')
    return to.startsWith('src') && !onlyTypes(node) ? 'sandbox/ uses nothing of src/ but types' : undefined
  if (!from.startsWith('src')) return undefined
  if (to === 'sandbox' && /\.test\.ts$/.test(file)) return undefined
  if (!to.startsWith('src')) return `src/ does not use ${to}/`
  if (from === 'src' || to === 'src') return undefined
  return mayUse[from.slice(4)].includes(to.slice(4)) ? undefined : `${from} does not use ${to}`
}

/**
 * Who may import from whom.
 * @type {import('eslint').Rule.RuleModule}
 */
export default {
  meta: { type: 'problem', schema: [], messages: { forbidden: '{{why}}.' } },
  create(context) {
    const file = relative(context.cwd, context.filename)
    const check = (node) => {
      if (typeof node.source?.value !== 'string') return
      const why = objection(file, node.source.value, node)
      if (why) context.report({ node: node.source, messageId: 'forbidden', data: { why } })
    }
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    }
  },
}
