import { computed, onScopeDispose, shallowReactive } from 'vue'
import { told } from '@/core/http'
import type { ConfiguredField, FieldValue } from '@/domain/configured-fields'
import { fieldKind } from '@/domain/configured-fields'
import { taskDetailService } from '@/services/tasks/task-detail'
import type { TaskSession } from '@/store/tasks/task-session'

/**
 * Edits a task's configured fields in place. What is typed outlasts reloads and refusals; a choice shows once it is
 * saved. Every save names all fields, so they go one after the other.
 */
export const useFieldEdits = (task: TaskSession) => {
  const { woopId } = task
  const drafts = shallowReactive(new Map<string, FieldValue>())
  /** Drafts that the server has not taken. */
  const refused = shallowReactive(new Set<FieldValue>())
  /** What the server has taken while the record does not show it yet: the next save must not undo it. */
  const taken = new Map<string, FieldValue>()
  let saves: Promise<unknown> = Promise.resolve()

  const isTyped = (field: ConfiguredField) => fieldKind(field) === 'text'

  const save = async (field: ConfiguredField) => {
    const { fieldLogo } = field
    const draft = drafts.get(fieldLogo)
    if (!draft || task.woopId !== woopId) return
    const held = task.extendedFields.map((each) => ({ ...each, ...taken.get(each.fieldLogo) }))
    const drop = () => drafts.get(fieldLogo) === draft && drafts.delete(fieldLogo)
    if ((draft.value ?? '') === (held.find((each) => each.fieldLogo === fieldLogo)?.value ?? '')) return drop()

    const attrs = held.map((each) => ({
      key: each.fieldLogo,
      val: (each.fieldLogo === fieldLogo ? draft : each).value,
    }))
    const request = { type: 0, id: task.taskDetailData.woId, attrs } as const
    refused.delete(draft)
    if (!(await taskDetailService.PostWorkOrderUpdateApi(request).catch(told))) {
      return isTyped(field) ? refused.add(draft) : drop()
    }
    taken.set(fieldLogo, draft)
    if (!(await task.REFRESH_TASK_DATA())) return
    taken.clear()
    drop()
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
