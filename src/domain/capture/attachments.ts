export type AttachmentType = 'image' | 'video' | 'audio' | 'file'

/** A file of the server as the app describes it when it links it to a record. */
export interface AttachmentRecord {
  name: string
  size: number
  description: string
  url: string
  atAttention: string
  atProperty: string
  tagsId: string[]
  /** The attachment class; null for none. */
  att_type_id: string | number | null
  uid: string
  /** Of videos and voice notes. */
  duration?: string
  type: AttachmentType
  /** The place among the files of the record; task logs have none. */
  sort?: number
}

type Described = Pick<AttachmentRecord, 'name' | 'size' | 'url' | 'att_type_id' | 'uid' | 'duration' | 'type' | 'sort'>

export const attachmentRecord = (file: Described): AttachmentRecord => ({
  name: file.name,
  size: file.size,
  description: '',
  url: file.url,
  atAttention: '1',
  atProperty: 'maindate',
  tagsId: [],
  att_type_id: file.att_type_id,
  uid: file.uid,
  ...(file.duration !== undefined && { duration: file.duration }),
  type: file.type,
  ...(file.sort !== undefined && { sort: file.sort }),
})

/** What a tile shows. The record of the same file has the same `uid`. */
export interface ShowFileItem {
  type: AttachmentType
  uid: string
  sort: number
  /** Pictures: where the tile finds it. Documents: the server's address. */
  url?: string
  /** Videos and voice notes: what the player plays, how long that is, and where a video was left. */
  src?: string
  duration?: string
  currentTime?: number
  name?: string
  /** Documents: the extension, and the copy on this device. */
  showName?: string
  previewFileUrl?: string
}

/** A file of the server as the lists of a record name it. */
export interface ServerFile {
  uid: string
  name: string
  url: string
  type: string
  sort?: number
  size?: number
  duration?: string
  /** Empty for none. */
  attTypeId?: string | number | null
}

const shownTypes: readonly string[] = ['image', 'video', 'audio', 'file']

export const showable = <File extends ServerFile>(files: readonly File[]) =>
  files.filter(({ type }) => shownTypes.includes(type))

/** The files of one class; without a class those that have none. */
export const filesOfClass = (files: readonly ServerFile[], attTypeId?: string | number | null) =>
  showable(files).filter((file) => String(file.attTypeId ?? '') === String(attTypeId ?? ''))

interface Sorted {
  sort: number
}

export const bySort = <File extends Sorted>(files: readonly File[]) =>
  [...files].sort((one, other) => one.sort - other.sort)

export const followingSort = (files: readonly Sorted[]) => Math.max(-1, ...files.map(({ sort }) => sort)) + 1

const itemOf = (file: ServerFile, at: number): ShowFileItem => ({
  ...file,
  type: file.type as AttachmentType,
  sort: file.sort ?? at,
  src: file.url,
  showName: extensionOf(file.name),
  currentTime: 0,
})

/**
 * What is shown once the server's list is there: its files, of which the known ones stay as they are, and behind them
 * the user's own, numbered on.
 */
export const withServerFiles = (
  shown: readonly ShowFileItem[],
  files: readonly ServerFile[],
  own: readonly ShowFileItem[],
): ShowFileItem[] => {
  const items = files.map((file, at) => shown.find(({ uid }) => uid === file.uid) ?? itemOf(file, at))
  const next = followingSort(items)
  const others = bySort(own).filter(({ uid }) => !files.some((file) => file.uid === uid))
  return [...items, ...others.map((item, at) => ({ ...item, sort: next + at }))]
}

/** The records that belong to what a form shows; those of the server's files take the form's class. */
export const recordsOf = (
  shown: readonly ShowFileItem[],
  files: readonly ServerFile[],
  records: readonly AttachmentRecord[],
  att_type_id: AttachmentRecord['att_type_id'],
): AttachmentRecord[] =>
  shown.flatMap(({ uid, sort, type }) => {
    const record = records.find((one) => one.uid === uid)
    const file = files.find((one) => one.uid === uid)
    if (record) return [{ ...record, sort }]
    if (!file) return []
    const { name, url, size = 0, duration } = file
    return [attachmentRecord({ uid, name, url, size, type, sort, att_type_id, duration: duration || undefined })]
  })

export const extensionOf = (name: string) => name.slice(name.lastIndexOf('.') + 1)

/** Whole seconds; there are no minutes, since nothing lasts that long. */
export const durationText = (seconds: number) => `00:${String(Math.trunc(seconds)).padStart(2, '0')}`

/** In seconds. */
export const voiceLimits = { shortest: 3, notice: [25, 28], longest: 30 } as const
export const longestVideo = 30

/** A video may be a second over. Its last picture stands for some hundredths more, which nobody counts. */
export const isLongVideo = (seconds: number) => Math.round(seconds * 10) / 10 > longestVideo + 1

/** What a file of the album is sent as; undefined for a kind that the server does not take. */
export const albumType = (name: string): 'image' | 'video' | undefined =>
  /\.(jpe?g|png|heic)$/i.test(name) ? 'image' : /\.mp4$/i.test(name) ? 'video' : undefined

/** The documents that the app knows, by the ends of their names, each with the icon that stands for it. */
export const documentIcons: Readonly<Record<string, string>> = {
  doc: 'icon-file-word',
  docx: 'icon-file-word',
  xls: 'icon-file-excel',
  xlsx: 'icon-file-excel',
  ppt: 'icon-file-powerpoint',
  pptx: 'icon-file-powerpoint',
  pdf: 'icon-file-pdf-box',
}

const megabytes = 30

/** Why a document can't be sent, as a label with its values. */
export const documentFault = (name: string, size: number): [label: string, values?: { A: number }] | undefined => {
  if (!Object.hasOwn(documentIcons, extensionOf(name))) return ['LBL_FILE_NOT_SUPPORT']
  return size > megabytes * 1024 * 1024 ? ['LBL_ATTCHMENT_ADD_ERR_MAX_SIZE', { A: megabytes }] : undefined
}

/** The ways to add a file, in the order of the sheet, each with the word that offers it. */
export const addWays = [
  { way: 'document', word: 'FILES', icon: 'icon-file-document-outline', label: 'LBL_ATTCHMENT_ADD_FILE' },
  { way: 'album', word: 'PICTURE', icon: 'icon-image-multiple-outline', label: 'LBL_ATTCHMENT_ADD_ALBUM' },
  { way: 'photo', word: 'SHOT', icon: 'icon-camera-outline', label: 'LBL_ATTCHMENT_ADD_PHOTO' },
  { way: 'video', word: 'SHOT', icon: 'icon-video-outline', label: 'LBL_ATTCHMENT_ADD_VIDEO' },
  { way: 'audio', word: 'AUDIO', icon: 'icon-microphone-outline', label: 'LBL_ATTCHMENT_ADD_AUDIO' },
] as const

export type AddWay = (typeof addWays)[number]['way']

/** Those that a text such as "FILES,PICTURE,SHOT,AUDIO," names; an empty one names all. */
export const offeredWays = (attTypes: string): readonly AddWay[] =>
  addWays.filter(({ word }) => !attTypes || attTypes.includes(word)).map(({ way }) => way)
