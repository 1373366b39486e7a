/*
 * Sends a service request as a submission or a draft and then leaves the form. A submission may
 * take two rounds: the server can answer with a wish for participants, which goes to
 * `askForParticipants`, and the chosen ids come back through `saveSr`. `saved` stays unset between
 * these rounds, since it marks the end of a write that went through. `locate` precedes every
 * record, and `send` keeps `busy` set while a request runs.
 */
import { shallowRef } from 'vue'
import { usePrompt } from '@/components/common/popups/usePrompt'
import type { CreationPage } from '@/components/creation/useFormPage'
import { useStoreOnce } from '@/components/creation/useStoreOnce'
import { told } from '@/core/http'
import { t } from '@/core/labels'
import { goBackHome } from '@/core/tabs'
import { useThisPage } from '@/core/this-page'
import { sending } from '@/core/writes'
import { comesFromCheck } from '@/domain/creation/request-choices'
import { requestDraft, requestRecord } from '@/domain/creation/sent-request'
import { readFirst } from '@/runtime/holds'
import { replacePage } from '@/runtime/pages'
import { createService, type SavedRequest } from '@/services/creation/create-service'
import { currentCreator, deleteRemovedFiles } from '@/store/creation/created'
import { useSrDetailStore } from '@/store/requests/sr-detail'

/**
 * Without null, because `saveSr` hands on an empty list when the server offers none.
 */
export type Participants = NonNullable<SavedRequest['participants']>

/** Submitting and putting aside. Whatever is tapped, and however often, the form stores one request. */
export const useRequestWrites = (
  { session, form, settle, passes, maySend }: CreationPage,
  askForParticipants: (offered: Participants) => unknown,
) => {
  const { ask } = usePrompt()
  const page = useThisPage()
  const { saved, write } = useStoreOnce()
  const busy = shallowRef(false)

  const locate = () => sending(() => readFirst(() => settle().then(session.locate)))

  // `busy` is cleared on failure, too, so that the form does not stay blocked after a failed
  // request.
  const send = <Answer>(request: () => Promise<Answer>) => {
    busy.value = true
    return sending(request, t('LBL_SAVING')).finally(() => (busy.value = false))
  }

  const deleteFiles = () => deleteRemovedFiles(form, 'tova_servicerequest', form.params.srId)

  /** A server that asks for participants has stored nothing yet: the choice submits once more. */
  const saveSr = (participants?: readonly string[]) =>
    write(async () => {
      await locate()
      // With participants it is the same form once more, and what it lacked has been asked.
      if (!participants && !(await passes())) return
      const { data } = await send(async () => {
        const answer = await createService.saveSr(requestRecord(form, currentCreator(), participants))
        // Files are removed only once the answer names a stored request. A failed removal is told
        // and leaves the submission successful.
        if (answer.data?.[0]?.id) await deleteFiles().catch(told)
        return answer
      })
      const { id, needChooseParticipant, participants: offered } = data?.[0] ?? {}
      if (needChooseParticipant === true) return askForParticipants(offered ?? [])

      saved.value = true
      // Without an id there is no detail page to open, so the form is simply left.
      if (comesFromCheck(form) || !id) return page.leave()
      useSrDetailStore().UPDATE_SR_ID(id)
      await replacePage('/pages/sr-detail/view/sr-detail', { sourceRoute: 'create-sr', srId: id })
    })

  // Either a declined question or a refusal by `maySend` ends this before the location is read or
  // anything is sent.
  const hintSaveDraft = () =>
    write(async () => {
      if (!(await ask({ title: t('LBL_MSG_NOTICE'), content: t('LBL_SR_CONFIRM_DRAFT') }))) return
      if (!(await maySend())) return
      await locate()
      await send(() => createService.saveSrDraft(requestDraft(form, currentCreator())).then(deleteFiles))
      saved.value = true
      await goBackHome()
    })

  return { busy, saved, saveSr, hintSaveDraft }
}
