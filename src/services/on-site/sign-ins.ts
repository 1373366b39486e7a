import { http } from '@/core/http'
import { saves } from '@/core/saves'
import type { SignInRecord } from '@/domain/tasks/sign-ins'

const area = '/kapi/app/tova_maint_pf'

export const getSignInList = (woopId: string) =>
  http.get<SignInRecord[] | null>(`${area}/GetSignInList`, { sourceDocumentId: woopId })

export const postSignInSave = (woopId: string, signIn: object) =>
  saves.post<{ id: string }>(`${area}/postSignInSave`, { sourceType: 'WOOP', sourceDocumentId: woopId, ...signIn })

export const linkSignInPhotos = (pkId: string, attachmentInfo: readonly object[]) =>
  saves.post('/kapi/app/tova_base_data/postFileLogSave', { formMark: 'SIGN_IN', pkId, attachmentInfo }, undefined, pkId)
