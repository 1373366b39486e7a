import { documentIcons } from '../capture/attachments'
import { hasId } from '../ids'

/** One object that an article is about. Only the ids that it is about are set; "0" means none. */
export interface ArticleObject {
  id: string
  assetId?: string | null
  assetName?: string | null
  assetNameId?: string | null
  assetNameName?: string | null
  modelId?: string | null
  modelName?: string | null
  categoryId?: string | null
  categoryName?: string | null
  locationId?: string | null
  locationName?: string | null
}

export interface KbArticle {
  id: string
  name: string
  boardName?: string | null
  creator?: string | null
  createtime: string
  readercount?: number | string | null
  /** The body as HTML. */
  contentTag?: string | null
  rangeList?: ArticleObject[] | null
}

export interface KbGroup {
  groupId: string
  groupName: string
  /** The section of the knowledge base; only groups at the top have one, and not all of them. */
  kbboard?: string | null
  createtime: string
  kbarticalGroups?: KbGroup[] | null
  kbarticals?: KbArticle[] | null
}

/** Server times compare as texts; equal ones keep the server's order. */
const newestFirst = <Row extends { createtime?: string | null }>(rows: readonly Row[] | null | undefined) =>
  [...(rows ?? [])].sort(({ createtime: one }, { createtime: other }) => {
    const [left, right] = [one ?? '', other ?? '']
    return left === right ? 0 : left < right ? 1 : -1
  })

/** The whole tree, the newest first on every level. */
export const sortedTree = (groups: readonly KbGroup[] | null | undefined): KbGroup[] =>
  newestFirst(groups).map((group) => ({
    ...group,
    kbarticalGroups: sortedTree(group.kbarticalGroups),
    kbarticals: newestFirst(group.kbarticals),
  }))

export const boardsOf = (groups: readonly KbGroup[]) => [
  ...new Set(groups.flatMap(({ kbboard }) => (kbboard ? [kbboard] : []))),
]

/** No chip stands for groups without a board: they always show. */
export const groupsOnBoards = (groups: readonly KbGroup[], hidden: ReadonlySet<string>) =>
  groups.filter(({ kbboard }) => !kbboard || !hidden.has(kbboard))

export interface TreeLevel {
  name: string
  groups: readonly KbGroup[]
  articles: readonly KbArticle[]
}

export const levelOf = ({ groupName, kbarticalGroups, kbarticals }: KbGroup): TreeLevel => ({
  name: groupName,
  groups: kbarticalGroups ?? [],
  articles: kbarticals ?? [],
})

export const isEmptyLevel = ({ groups, articles }: TreeLevel) => !groups.length && !articles.length

/** Every group and article whose name holds the text, each group before what stands in it. */
export const searchTree = (groups: readonly KbGroup[], text: string): Omit<TreeLevel, 'name'> => {
  const found = { groups: [] as KbGroup[], articles: [] as KbArticle[] }
  const walk = (group: KbGroup) => {
    if (group.groupName.includes(text)) found.groups.push(group)
    group.kbarticalGroups?.forEach(walk)
    found.articles.push(...(group.kbarticals ?? []).filter(({ name }) => name.includes(text)))
  }
  groups.forEach(walk)
  return found
}

const objectKinds = [
  ['assetId', 'assetName', 'icon-asset'],
  ['assetNameId', 'assetNameName', 'icon-cube'],
  ['modelId', 'modelName', 'icon-list_alt'],
  ['categoryId', 'categoryName', 'icon-shape'],
  ['locationId', 'locationName', 'icon-map-marker'],
] as const

/** How an object of an article shows; assets have the icon that the company gave them. */
export const objectLine = (object: ArticleObject, assetIcon?: string) => {
  const kind = objectKinds.find(([id]) => hasId(object[id]))
  if (!kind) return { icon: '', text: '' }
  const [id, name, icon] = kind
  return { icon: (id === 'assetId' && assetIcon) || icon, text: object[name] ?? '' }
}

/** What an attachment is, by its name alone; whatever is neither document nor video counts as a picture. */
export const attachmentKind = (name: string) => {
  const extension = /\.([^.]*)$/.exec(name)?.[1]?.toLowerCase() ?? ''
  if (Object.hasOwn(documentIcons, extension)) return { type: 'file', icon: documentIcons[extension]! } as const
  return extension === 'mp4' ? ({ type: 'video', icon: 'icon-video' } as const) : ({ type: 'image', icon: '' } as const)
}
