import { notify } from '@/components/assembly/look-up'
import { session } from '@/core/session'
import { sending } from '@/core/writes'
import { creationRequest, type AssemblySubject } from '@/domain/assembly/order'
import { assembleWoService, succeeded } from '@/services/assembly/assemble-wo'

/** Answers with the new order's id; without one the user has been told. */
export const createAssembleWo = async (subject: AssemblySubject, waitText: string) => {
  const came = await sending(
    () => assembleWoService.createAssembleWo(creationRequest(subject, session.user())),
    waitText,
  )
  const woId = succeeded(came) ? came.data?.woId : undefined
  if (!woId) await notify('创建失败')
  return woId
}
