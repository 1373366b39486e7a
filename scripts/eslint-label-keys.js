import { readFileSync } from 'node:fs'
import { join } from 'node:path'

const catalogues = ['src/core/labels.tsv', 'src/core/login-labels.tsv']
const readers = new Set(['t', 'hasLabel', 'labelRuns'])

let keys
const keysOf = (root) =>
  (keys ??= catalogues.flatMap((file) =>
    readFileSync(join(root, file), 'utf8')
      .split(/\r?\n/)
      .slice(1)
      .map((line) => line.split('\t')[0]),
  ))

/**
 * Label keys that stand in the code are in the catalogue. Those that are put together, or come from the server, are not
 * looked at.
 * @type {import('eslint').Rule.RuleModule}
 */
export default {
  meta: { type: 'problem', schema: [], messages: { unknown: 'The catalogue has no label "{{key}}".' } },
  create(context) {
    const known = new Set(keysOf(context.cwd))
    const report = (node, key) => context.report({ node, messageId: 'unknown', data: { key } })

    const checkText = (node) => {
      const { value: key, parent } = node
      const isRead =
        parent?.type === 'CallExpression' && parent.arguments[0] === node && readers.has(parent.callee.name)
      if (typeof key !== 'string' || known.has(key)) return
      // The beginning of keys that are put together.
      const begins = !isRead && [...known].some((one) => one.startsWith(`${key}_`))
      if (isRead || (/^LBL_\w/.test(key) && !begins)) report(node, key)
    }

    const script = { Literal: checkText }
    const template = { Literal: checkText, VLiteral: checkText }
    return context.sourceCode.parserServices.defineTemplateBodyVisitor?.(template, script) ?? script
  },
}
