/*
 * Carries an order form to the server as a submission or a draft, or deletes the order, and then
 * picks the page to go on to. The three actions run inside `write`, and they set `saved` once the
 * server has done its part. A draft can succeed halfway, so `stored` and `taken` remember between
 * tries what the server already holds. Both submitting and drafting go through `locate` first,
 * because it also fetches lines still waiting for their ids before a record is built from the
 * form.
 */
import { shallowRef } from 'vue'
import { usePrompt } from '@/components/common/popups/usePrompt'
import type { AskToStart, CreationPage } from '@/components/creation/useFormPage'
import { useStoreOnce } from '@/components/creation/useStoreOnce'
import { told } from '@/core/http'
import { inLanguage, t } from '@/core/labels'
import { session as signedIn } from '@/core/session'
import { goBackHome } from '@/core/tabs'
import { useThisPage } from '@/core/this-page'
import { sending } from '@/core/writes'
import { collectedFiles, shownLines } from '@/domain/creation/form'
import { draftRecord, orderRecord } from '@/domain/creation/order-record'
import { mayStartNow, type CreatedTask } from '@/domain/creation/outcome'
import { showModal } from '@/runtime/dialogs'
import { readFirst } from '@/runtime/holds'
import { createService, type SavedOrder } from '@/services/creation/create-service'
import {
  createdTask,
  currentCreator,
  deleteRemovedFiles,
  deleteRemovedTools,
  toWoopDetail,
} from '@/store/creation/created'
import { loadLines } from '@/store/creation/order-profile'

const toolsStay = () => inLanguage('工器具未能删除', 'the removed tools are still there')

/** Submitting, putting aside and deleting. Whatever is tapped, and however often, the form stores one order. */
export const useOrderWrites = (
  { session, form, wide, settle, passes, maySend }: CreationPage,
  askToStart: AskToStart,
) => {
  const { ask } = usePrompt()
  const page = useThisPage()
  const { saved, write } = useStoreOnce()
  const busy = shallowRef(false)
  /** The draft as the server has it, while its files are still to be linked. */
  let stored = ''
  /** Lines that the server has taken, until they have come back with their ids. */
  let taken = new Set<unknown>()

  // The set is emptied only after the lines have loaded. If loading fails, it stays filled and the
  // next `locate` tries again.
  const readTaken = async () => {
    if (taken.size) await loadLines(form, taken)
    taken = new Set()
  }

  const deleteFiles = () => deleteRemovedFiles(form, 'tova_workorders', form.pkId)

  const locate = () => sending(() => readFirst(() => settle().then(session.locate).then(readTaken)))

  /** The form goes on as that of the stored draft. */
  const adopt = ({ id, billno, workorder_operations: tasks }: SavedOrder) => {
    // From here on the form carries the stored draft's ids, so another try has an order to attach
    // its files to. Without an operation in the answer, the earlier `woopId` stays.
    Object.assign(form.entry, { woId: id, woopId: tasks?.[0]?.id ?? form.entry.woopId })
    Object.assign(form.params, { billno: billno ?? form.params.billno, status: 'DRAFT' })
    taken = new Set(Object.values(shownLines(form)).flat())
  }

  // Stores the record first, then files, then removals. Suppose the order is stored as W7 and its
  // files fail: the form adopts W7 and `stored` keeps its record. If the next try builds the same
  // record, `saveWo` is skipped and the files go straight to W7; a changed record is sent again.
  const saveDraft = async () => {
    // A function, since `adopt` and `readTaken` change the form and `stored` must hold the record
    // as it is after them.
    const record = () => draftRecord(form, currentCreator())
    const order = stored === JSON.stringify(record()) ? undefined : (await createService.saveWo(record())).data
    // Names the step under way, so that the message after a failure tells what is lacking.
    let missing = inLanguage('附件未能保存', 'its files are not')
    try {
      const files = collectedFiles(form)
      if (files.length) await createService.saveFile(order?.id ?? form.entry.woId, files)
      await deleteFiles()
      missing = toolsStay()
      await deleteRemovedTools(form)
    } catch (failure) {
      if (order) adopt(order)
      await readTaken().catch(told)
      stored = JSON.stringify(record())
      void showModal({
        title: inLanguage(`草稿已保存，${missing}`, `The draft is saved, ${missing}`),
        content: inLanguage(
          '物料、费用和工器具已随草稿保存，再次提交时只发送其余内容。',
          'Its materials, costs and tools are saved, too. Another try sends only the rest.',
        ),
        showCancel: false,
      })
      // Passing the failure on keeps `hintSaveDraft` from setting `saved` and from leaving the
      // form.
      throw failure
    }
  }

  const comesFromCheck = () => form.entry.sourceType === 'CLL'

  const leave = async (order: SavedOrder, task: CreatedTask | undefined) => {
    if (comesFromCheck()) return page.leave()
    const isEdit = !!form.entry.woId
    const title = t(isEdit ? 'LBL_EDIT_SAVED_SUCCESSFULLY' : 'LBL_CREATED_SUCCESSFULLY')
    if (!task) return showModal({ title, showCancel: false }).then(goBackHome)

    const offersStart = !wide && mayStartNow(task, signedIn.user()?.workcenters)
    // Dismissing either dialog gives a falsy answer, and then no page is opened.
    const answer = offersStart ? await askToStart() : (await showModal({ title })) && 'later'
    if (answer === 'now') return toWoopDetail(task.woopId, true)
    if (answer) return isEdit || order.status === 'COMPLETED' ? toWoopDetail(task.woopId) : goBackHome()
  }

  const saveWo = () =>
    write(async () => {
      await locate()
      if (!(await passes())) return
      busy.value = true
      const { order, toolsGone, task } = await sending(async () => {
        const { data: order } = await createService.saveWo(orderRecord(form, currentCreator()))
        // Set before the clean-up, because the order exists from here on. Removals that fail are
        // told to the user but do not turn the submission into a failure.
        saved.value = true
        await deleteFiles().catch(told)
        const toolsGone = await deleteRemovedTools(form)
          .then(() => true)
          .catch(told)
        return { order, toolsGone, task: await createdTask(order) }
      }, t('LBL_SAVING')).finally(() => (busy.value = false))
      if (!toolsGone) {
        const title = inLanguage(`工作单已保存，${toolsStay()}`, `The work order is saved, ${toolsStay()}`)
        await showModal({ title, showCancel: false })
      }
      await leave(order, task)
    })

  // Unlike a submission, a draft counts as saved only when its files and removals have gone
  // through as well.
  const hintSaveDraft = () =>
    write(async () => {
      if (!(await ask({ title: t('LBL_MSG_NOTICE'), content: t('LBL_WO_CONFIRM_DRAFT') }))) return
      if (!(await maySend())) return
      await locate()
      await sending(saveDraft, t('LBL_SAVING'))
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
