import { Unknown } from '../../envelope'
import { joined } from '../../joined'
import { post, type Call } from '../../operation'

export type Deletion = (call: Call, id: string) => unknown

/** What a topic's deletions.ts exports as `deletions`: records by "form", lines by "form/sub-table". */
const deletions = joined(
  Object.values(
    import.meta.glob<{ deletions: Record<string, Deletion> }>('../*/deletions.ts', { eager: true }),
  ).flatMap((file) => Object.entries(file.deletions)),
)

const remove = (call: Call, kind: string, id: unknown) => {
  const deletion = deletions.get(kind)
  if (!deletion) throw new Unknown(`未知表单 ${kind}`, `Unknown form ${kind}`)
  return deletion(call, String(id))
}

/** Two operations delete the records and the lines of all forms. */
export const operations = [
  post('tova_assets', 'deleteById', (call) => remove(call, String(call.sent.formName), call.sent.id)),
  post('tova_maint_pf', 'deleteLineByLineId', (call) =>
    remove(call, `${call.sent.formName}/${call.sent.entryName}`, call.sent.lineId),
  ),
]
