import { http } from '@/core/http'
import { saves } from '@/core/saves'
import type { ServerFile } from '@/domain/capture/attachments'
import { system } from '@/runtime/device/system'

type OnSent = (share: number) => void

/** Android's HTTP garbles other letters in the name of a form's file. The file's record gets its true name. */
const partName = (name: string) => (system.platform() === 'android' ? name.replace(/[^\w.-]+/g, '_') : name)

/** Takes a photo, video or voice note to the server; answers with its address there. */
export const uploadFile = async (file: Blob, name: string, onSent: OnSent) => {
  const body = new FormData()
  body.append('file', file, partName(name))
  const { url } = await http.upload<{ url?: string }>('/attachment/uploadFile.do', body, onSent)
  if (!url) throw new Error('The server has not kept the file')
  return url
}

/** The same for a document, which travels as a data URL. */
export const postUploadFileApi = async (file: string, onSent: OnSent) => {
  const { data } = await http.post<string>('/kapi/app/tova_maint_pf/PostUploadFileApi', { file }, true, onSent)
  if (!data) throw new Error('The server has not kept the document')
  return data
}

/** The files that hang on a record, or on one panel of it. */
export const postFileLogFetch = <File = ServerFile>(formMark: string, pkId: string, attachKey?: string) =>
  http.post<File[] | null>('/kapi/app/tova_base_data/postFileLogFetch', { formMark, pkId, attachKey })

export interface FileReference {
  formMark: string
  pkId: string
  fileUid: string
}

export const deleteFileLogList = (files: readonly FileReference[]) =>
  saves.set('/kapi/app/tova_base_data/deleteFileLogList', { files })

/** Hangs files on a work order; answers with them as the server describes them. */
export const postAttachmentUpload = (pkId: string, attachmentInfo: readonly object[]) =>
  http.post<Record<string, unknown>[]>('/kapi/app/tova_assets/postAttachmentUpload', {
    formMark: 'tova_workorders',
    pkId,
    attachmentInfo,
  })
