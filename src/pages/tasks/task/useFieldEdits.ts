import { computed, onScopeDispose, shallowReactive } from 'vue'
import { told } from '@/core/http'
import { session } from '@/core/session'
import { sendOwnChanges } from '@/core/writes'
import { fieldKind, type ConfiguredField, type FieldValue } from '@/domain/configured-fields'
import { taskDetailService } from '@/services/tasks/task-detail'
import type { TaskSession } from '@/store/tasks/task-session'

const valuesOf = (fields: readonly ConfiguredField[]) =>
  Object.fromEntries(fields.map(({ fieldLogo, value }) => [fieldLogo, value]))

/**
 * Edits a task's configured fields in place. What is typed outlasts reloads and refusals; a choice shows once it is
 * saved. Every save names all fields, so they go one after the other.
 */
export const useFieldEdits = (task: TaskSession) => {
  const { woopId } = task
  const writer = session.owner()
  const drafts = shallowReactive(new Map<string, FieldValue>())
  /** Drafts that the server has not taken. */
  const refused = shallowReactive(new Set<FieldValue>())
  let saves: Promise<unknown> = Promise.resolve()

  const isTyped = (field: ConfiguredField) => fieldKind(field) === 'text'

  const send = (key: string, { value }: FieldValue) => {
    const { woId: id } = task.taskDetailData
    const fields = task.extendedFields
    const seen = valuesOf(fields)
    const read = async () => {
      const now = await task.readFieldsNow()
      return now && valuesOf(now)
    }
    return sendOwnChanges({ seen, mine: { ...seen, [key]: value } }, read, (now) => {
      const attrs = fields.map(({ fieldLogo }) => ({ key: fieldLogo, val: now[fieldLogo] }))
      return taskDetailService.PostWorkOrderUpdateApi({ type: 0, id, attrs })
    })
  }

  const save = async (field: ConfiguredField) => {
    const { fieldLogo } = field
    const isKnown = await task.ready()
    const draft = drafts.get(fieldLogo)
    // A page that was kept over an expired login closes once somebody else has signed in.
    if (!draft || task.woopId !== woopId || session.owner() !== writer) return
    const drop = () => drafts.get(fieldLogo) === draft && drafts.delete(fieldLogo)
    const shown = task.extendedFields.find((each) => each.fieldLogo === fieldLogo)
    if (isKnown && (draft.value ?? '') === (shown?.value ?? '')) return drop()

    refused.delete(draft)
    if (!isKnown || !(await send(fieldLogo, draft).catch(told))) return isTyped(field) ? refused.add(draft) : drop()
    if (await task.REFRESH_TASK_DATA()) drop()
  }

  const commit = (field: ConfiguredField) => void (saves = saves.then(() => save(field)))

  // Back closes the page while the user is still typing.
  onScopeDispose(() => task.extendedFields.filter(({ fieldLogo }) => drafts.has(fieldLogo)).forEach(commit))

  return {
    /** The fields as they show. One that the user is at stays in sight although it is empty. */
    fields: computed(() =>
      task.extendedFields.map((field) => {
        const draft = isTyped(field) ? drafts.get(field.fieldLogo) : undefined
        return { ...field, ...draft, touched: !!draft, unsaved: !!draft && refused.has(draft) }
      }),
    ),
    change: ({ fieldLogo }: ConfiguredField, value: FieldValue) => void drafts.set(fieldLogo, value),
    commit,
    settled: () => saves,
  }
}
