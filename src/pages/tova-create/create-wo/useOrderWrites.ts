/*
 * Stores the order form on the server as a submitted order or as a draft, or deletes the order,
 * each inside the `write` of `useStoreOnce`. Submitting and drafting both go through `send`, which
 * keeps the last stored order in `stored`, so a repeated attempt changes that order instead of
 * adding another. `saved` is set once the server has done its part, and only after that does the
 * page close or lead elsewhere.
 */
import { shallowRef } from 'vue'
import type { AskToStart, CreationPage } from '@/components/creation/useFormPage'
import { useStoreOnce } from '@/components/creation/useStoreOnce'
import { usePrompt } from '@/components/popups/usePrompt'
import { t } from '@/core/labels'
import { session as signedIn } from '@/core/session'
import { goBackHome } from '@/core/tabs'
import { useThisPage } from '@/core/this-page'
import { reading, sending } from '@/core/writes'
import { collectedFiles } from '@/domain/creation/form'
import { draftRecord, orderRecord } from '@/domain/creation/order-record'
import { mayStartNow, type CreatedTask } from '@/domain/creation/outcome'
import { showModal } from '@/runtime/dialogs'
import { createService, type SavedOrder } from '@/services/creation/create-service'
import { createdTask, currentCreator, toWoopDetail } from '@/store/creation/created'

/** Submitting, putting aside and deleting. Whatever is tapped, and however often, the form stores one order. */
export const useOrderWrites = ({ session, form, wide, settle, passes }: CreationPage, askToStart: AskToStart) => {
  const { ask } = usePrompt()
  const page = useThisPage()
  const { saved, write } = useStoreOnce()
  const busy = shallowRef(false)
  /** A draft that was stored while its files were not. What is sent after it changes that draft. */
  let stored: { order: SavedOrder; sent: string } | undefined

  const send = async (record: object) => {
    const sent = JSON.stringify(record)
    // Unchanged content is not sent twice. If a draft was stored but its files failed, the next
    // attempt gets the same order back here and goes straight on to the files.
    if (stored?.sent === sent) return stored.order
    // Spread last in the request, so that these values win over those of the record. On the first
    // attempt `same` is undefined and adds nothing.
    const same = stored && { woId: stored.order.id, billno: stored.order.billno ?? form.params.billno }
    const { data: order } = await createService.saveWo({ ...record, ...same })
    // Reached only when the server has answered: after a failure the earlier `stored` still holds.
    stored = { order, sent }
    return order
  }

  const locate = () => settle().then(session.locate)

  const comesFromCheck = () => form.entry.sourceType === 'CLL'

  const leave = async (order: SavedOrder, task: CreatedTask | undefined) => {
    if (comesFromCheck()) return page.leave()
    const isEdit = !!form.entry.woId
    const title = t(isEdit ? 'LBL_EDIT_SAVED_SUCCESSFULLY' : 'LBL_CREATED_SUCCESSFULLY')
    if (!task) return showModal({ title, showCancel: false }).then(goBackHome)

    const offersStart = !wide && mayStartNow(task, signedIn.user()?.workcenters)
    // The modal counts as 'later' only when it is confirmed. With no answer neither line below
    // applies, and the page stays open.
    const answer = offersStart ? await askToStart() : (await showModal({ title })) && 'later'
    if (answer === 'now') return toWoopDetail(task.woopId, true)
    // An edited or completed order shows its task; any other new one leads home.
    if (answer) return isEdit || order.status === 'COMPLETED' ? toWoopDetail(task.woopId) : goBackHome()
  }

  const saveWo = () =>
    write(async () => {
      await reading(locate)
      // Runs after the position has been read and before `busy` is set, so a form that does not
      // pass sends nothing and never appears busy.
      if (!(await passes())) return
      busy.value = true
      const { order, task } = await sending(async () => {
        const order = await send(orderRecord(form, currentCreator()))
        // Set before the task is looked up: if that fails, the order is stored nevertheless.
        saved.value = true
        return { order, task: await createdTask(order) }
      }, t('LBL_SAVING')).finally(() => (busy.value = false))
      await leave(order, task)
    })

  const hintSaveDraft = () =>
    write(async () => {
      if (!(await ask({ title: t('LBL_MSG_NOTICE'), content: t('LBL_WO_CONFIRM_DRAFT') }))) return
      await sending(async () => {
        await locate()
        const { id } = await send(draftRecord(form, currentCreator()))
        // Files can only follow the order, since they are stored under its id. If they fail,
        // `saved` is not set, but `stored` remembers the draft.
        const files = collectedFiles(form)
        if (files.length) await createService.saveFile(id, files)
      }, t('LBL_SAVING'))
      saved.value = true
      if (comesFromCheck()) return page.leave()
      await showModal({ title: t('LBL_SAVED_SUCCESSFULLY'), showCancel: false })
      await goBackHome()
    })

  const deleteWo = () =>
    write(async () => {
      if (!(await ask({ title: t('LBL_WO_CONFIRM_DELETE') }))) return
      await sending(() => createService.deleteWo(form.entry.woId))
      saved.value = true
      await goBackHome()
    })

  return { busy, saved, saveWo, hintSaveDraft, deleteWo }
}
