/*
 * Keeps uploaded contents and the links that hang them on records. Contents lie in `data.files`
 * under a random key, and a link in `data.fileLinks` holds only the path to one. `filesOn` builds
 * the full address with origin and token whenever links are read, and `linkFiles` cuts an address
 * back to its path when a form sends it in again.
 */
import { randomBytes } from 'node:crypto'
import type { Data } from '../../data'
import type { FileLink } from '../../data/capture/files'
import { clock } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, post, type Call } from '../../operation'

/** Keeps a file and answers its address below the data centre's own. */
export const store = (data: Data, type: string, content: Uint8Array<ArrayBuffer>, name: string) => {
  // Takes the last dot and what follows, so `plan.v2.pdf` gives `.pdf`. A bare `.pdf` works as a
  // name too, which the upload operation below relies on.
  const extension = /\.\w+$/.exec(name)?.[0] ?? ''
  const key = randomBytes(12).toString('hex') + extension
  data.files.set(key, { type: type || 'application/octet-stream', content })
  return `/attachment/${key}`
}

/**
 * A data URL carries no file name, so the extension of the key comes from here. A type that is not
 * listed gets a key without one.
 */
const extensions: Record<string, string> = {
  'application/pdf': '.pdf',
  'application/msword': '.doc',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document': '.docx',
  'application/vnd.ms-excel': '.xls',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet': '.xlsx',
  'application/vnd.ms-powerpoint': '.ppt',
  'application/vnd.openxmlformats-officedocument.presentationml.presentation': '.pptx',
}

interface Place {
  formMark: string
  pkId: string
}

interface Described {
  uid: string
  name: string
  url: string
  type: FileLink['type']
  size: number
  sort: number
  duration: string
  description: string
  att_type_id: string | null
}

export type SentFile = Partial<Described>

/**
 * Undoes what `filesOn` adds: all before `/attachment/` goes, and so does the query with the
 * token. Otherwise the next reading would put origin and path in front a second time.
 */
const below = (address: string) => address.replace(/^https?:\/\/[^/]+.*?(?=\/attachment\/)/, '').replace(/\?.*$/, '')

/** Only the article page adds the token to an address itself; others show pictures and play videos as they come. */
export const filesOn = ({ data, centre, origin, token }: Call<object>, formMark = '', pkId = '') =>
  data.fileLinks
    .filter((link) => link.formMark === formMark && link.pkId === pkId)
    .map((link) => ({
      ...link,
      url: `${origin}${centre.path}${link.url}${link.formMark === 'tova_kbartical' ? '' : `?access_token=${token}`}`,
    }))

const listed = (call: Call<Place>) => filesOn(call, call.sent.formMark, call.sent.pkId)

/** Hangs uploaded files on a record. A form sends those that its record has once more, and they stay as they are. */
export const linkFiles = (call: Call<object>, formMark: string, pkId: string, attachmentInfo: readonly SentFile[]) => {
  const known = ({ uid }: SentFile) =>
    call.data.fileLinks.find((old) => old.formMark === formMark && old.pkId === pkId && old.uid === uid)
  const linked = (file: SentFile, n: number): FileLink => ({
    formMark,
    pkId,
    uid: file.uid ?? randomBytes(8).toString('hex'),
    name: file.name ?? '',
    url: below(file.url ?? ''),
    type: file.type ?? 'file',
    size: file.size ?? 0,
    sort: file.sort ?? n,
    duration: file.duration ?? '',
    attTypeId: file.att_type_id ?? '',
    description: file.description ?? '',
    createTime: clock(call.world.now()),
    lastModified: clock(call.world.now()),
    creator: call.user.name,
  })
  const links = attachmentInfo.map((file, n) => known(file) ?? linked(file, n))
  // Known files come back from `known` as the stored objects themselves, so `includes` finds them
  // by identity and they move to the end instead of being doubled. Links of this record that were
  // not sent stay.
  call.data.fileLinks = [...call.data.fileLinks.filter((old) => !links.includes(old)), ...links]
  return links
}

/** Files that hang on records. */
export const operations = [
  post<Place>('tova_base_data', 'postFileLogFetch', listed),
  get('tova_base_data', 'postFileLogFetch', ['formMark', 'pkId', 'attachKey'], listed),

  post<Place & { attachmentInfo: SentFile[] }>('tova_assets', 'postAttachmentUpload', (call) => {
    const { formMark, pkId, attachmentInfo = [] } = call.sent
    if (!formMark || !pkId) throw new Refusal('缺少单据标识', 'The record is not named')
    const links = linkFiles(call, formMark, pkId, attachmentInfo)
    // Reads the links back through `listed`, because the stored ones have neither origin nor
    // token, and keeps only those of this upload.
    return listed(call).filter(({ uid }) => links.some((link) => link.uid === uid))
  }),

  post<{ files: (Place & { fileUid: string })[] }>('tova_base_data', 'deleteFileLogList', ({ data, sent }) => {
    // All three marks must agree, so the same `uid` on another record keeps its link. Only links
    // go; the content stays in `data.files`.
    const gone = (link: FileLink) =>
      sent.files?.some(
        ({ formMark, pkId, fileUid }) => formMark === link.formMark && pkId === link.pkId && fileUid === link.uid,
      )
    data.fileLinks = data.fileLinks.filter((link) => !gone(link))
  }),

  post<{ file: string }>('tova_maint_pf', 'PostUploadFileApi', ({ data, centre, origin, sent }) => {
    // `data:image/png;base64,AAAA` gives the type `image/png` and the content `AAAA`; further
    // parameters before `;base64` are skipped. Without a match `content` is undefined and the
    // upload is refused.
    const [, type, content] = /^data:([^;,]*)[^,]*;base64,(.*)$/s.exec(sent.file ?? '') ?? []
    if (content === undefined) throw new Refusal('文件内容无法识别', 'The file cannot be read')
    return (
      origin +
      centre.path +
      store(data, type ?? '', new Uint8Array(Buffer.from(content, 'base64')), extensions[type ?? ''] ?? '')
    )
  }),
]
