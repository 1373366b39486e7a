/*
 * Turns a tap on submit into the requests that store the lines of a material form. After the
 * checks, rework lines go out as one request, while other lines first send their bill of materials
 * updates and then one demand. For a work order without an id the request goes to the host
 * instead. A demand may come back with approvers to choose from; it is then kept until
 * confirmSelectPeople sends it again with their ids.
 */
import { session } from '@/core/session'
import { packToast } from '@/core/toast'
import { deepClone } from '@/core/utils'
import { createSteps, sending, useWrite } from '@/core/writes'
import type { TaskMaterialData } from '@/domain/materials/records'
import {
  bomUpdate,
  demandSaveRequest,
  reworkSaveRequest,
  type MaterialDemandSaveRequest,
  type ReworkSaveRequest,
} from '@/domain/materials/save-requests'
import { useTimers } from '@/runtime/timers'
import {
  postMaterialDemandSave,
  postReworkPartReturn,
  postReworkPartSave,
  updateBomWoByMaterialOp,
  type FlowParticipant,
} from '@/services/materials/material-form'
import { useLineChecks } from './useLineChecks'
import type { MaterialForm } from './useMaterialForm'

interface Host {
  /** The lines that the task has already. */
  saved: () => TaskMaterialData | undefined
  /** Takes the request of a work order that is still being created. */
  handOver: (request: MaterialDemandSaveRequest | ReworkSaveRequest) => void
  /** Lets the user choose who approves; the answer goes to `confirmSelectPeople`. */
  offerParticipants: (people: FlowParticipant[]) => void
  /** The server has taken the lines. */
  finish: () => void
}

const savingText = '保存中...'
const readingTime = 1500

/** What a tap on the submit button does. */
export const useMaterialSave = (form: MaterialForm, host: Host) => {
  const { busy, run } = useWrite()
  const checked = useLineChecks(form)
  const timers = useTimers()
  // Lives as long as the form's save, not for one tap, so a repeated submit meets the same steps.
  const bomSteps = createSteps()
  let awaitingApprovers: MaterialDemandSaveRequest | undefined

  // An answer without data ends here without finish. A flowInfo takes precedence over participants
  // and finishes after its toast has had time to be read; participants hold finish back until the
  // request is sent again.
  const send = async (request: MaterialDemandSaveRequest) => {
    const { data } = await sending(() => postMaterialDemandSave(request), savingText)
    if (!data) return
    const participants = data.maps?.[0]?.participants
    if (data.flowInfo) {
      packToast({ title: data.flowInfo, duration: readingTime })
      await new Promise<void>((read) => timers.after(readingTime, read))
    } else if (participants?.length) {
      awaitingApprovers = request
      return host.offerParticipants(participants)
    }
    host.finish()
  }

  const confirmCommit = () =>
    run(async () => {
      if (!(await checked(host.saved()))) return
      // Present here, because the checks pass only with an active type, and a type becomes active
      // after its rules are set.
      const rules = form.rules!
      // Copied after the checks, which wait for pending answers, so edits made while the requests
      // run don't reach them.
      const lines = deepClone(form.lines)

      if (rules.source === 'REWORK') {
        const request = reworkSaveRequest(lines, rules)
        if (!rules.task.woId) return host.handOver(request)
        await sending(() => (rules.issuing ? postReworkPartSave : postReworkPartReturn)(request), savingText)
        return host.finish()
      }

      // One after another and before the demand; lines without an update are passed over.
      for (const line of lines) {
        const update = bomUpdate(line, rules)
        // A line that has been changed since its update was taken is a new step.
        const key = line.key + JSON.stringify(update)
        if (update) {
          const send = () => sending(() => updateBomWoByMaterialOp(update), savingText)
          await bomSteps.attempt(() => bomSteps.step('更新构型', send, { key }))
        }
      }
      const request = demandSaveRequest(lines, rules, session.user()?.id)
      if (rules.task.woId) await bomSteps.attempt(() => send(request))
      else host.handOver(request)
    })

  // Only valid after offerParticipants, when a request is kept. Ids 7 and 9 are sent as "7,9"; an
  // empty choice gives an empty string, which becomes null.
  const confirmSelectPeople = (people: readonly { id?: unknown }[]) =>
    run(() => send({ ...awaitingApprovers!, participantIds: people.map(({ id }) => id).join(',') || null }))

  return { busy, confirmCommit, confirmSelectPeople }
}
