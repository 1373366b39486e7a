/*
 * Takes a conversion from settling and checking the form, through storing the order, to the page
 * that follows. The whole run, including the question at the end, happens inside `write`, while
 * `busy` covers only the sending.
 */
import { shallowRef } from 'vue'
import type { AskToStart, CreationPage } from '@/components/creation/useFormPage'
import { useStoreOnce } from '@/components/creation/useStoreOnce'
import { leaveHostedPage } from '@/core/host-frame'
import { t } from '@/core/labels'
import { session as signedIn } from '@/core/session'
import { sending } from '@/core/writes'
import { conversionRecord } from '@/domain/creation/conversion-record'
import { isOwnPlace, mayStartNow, type CreatedTask } from '@/domain/creation/outcome'
import { showModal } from '@/runtime/dialogs'
import { readFirst } from '@/runtime/holds'
import { createService, type SavedOrder } from '@/services/creation/create-service'
import { createdTask, currentCreator, toWoopDetail } from '@/store/creation/created'

/** From the tap on the submit button to leaving the form. However often it is tapped, the form stores one order. */
export const useConversionSave = ({ session, form, wide, settle, passes }: CreationPage, askToStart: AskToStart) => {
  const { saved, write } = useStoreOnce()
  const busy = shallowRef(false)

  const send = async () => {
    const record = conversionRecord(form, currentCreator())
    const srId = form.entry.conversion?.srId
    // A form that came from a request stores through that request's id; without one it is saved as
    // a plain order.
    const { data: order } = await (srId ? createService.srCreateWo(srId, record) : createService.saveWo(record))
    // Undefined tells `saveWo` that nothing was stored; it then shows the repeat message and the
    // user stays on the form.
    if (order.expired) return undefined
    // Set before the task is fetched: the order exists by now, even if that next call fails.
    saved.value = true
    return { order, task: await createdTask(order) }
  }

  /** Who answers for the order goes on to its task; anybody else goes back to the request, or to the host. */
  const leave = async (order: SavedOrder, task: CreatedTask | undefined) => {
    const places = signedIn.user()?.workcenters
    const woopId = order.workorder_operations?.[0]?.id
    const offersStart = !wide && task && mayStartNow(task, places)
    const title = t('LBL_CREATED_SUCCESSFULLY')
    // Only `askToStart` can give "now"; a confirmed message counts as "later". A dismissed one
    // gives a false value, and the user is not led away.
    const answer = offersStart ? await askToStart() : (await showModal({ title })) && 'later'
    if (!answer) return
    const starts = answer === 'now'
    if (woopId && (starts || isOwnPlace(order.workcenter_people_id?.id, places))) await toWoopDetail(woopId, starts)
    else leaveHostedPage()
  }

  const saveWo = () =>
    write(async () => {
      // The form settles before it is checked, so `passes` judges the values that will be sent.
      await sending(() => readFirst(() => settle().then(session.locate)))
      if (!(await passes())) return
      busy.value = true
      const made = await sending(send, '保存中...').finally(() => (busy.value = false))
      if (made) await leave(made.order, made.task)
      else await showModal({ title: t('LBL_SR_TO_WO_REPEAT'), showCancel: false })
    })

  return { busy, saved, saveWo }
}
