import { selectionOf, type AssetRecord } from '../objects/selection'

/** The value of one key of a link's query; undefined when it is absent or empty. */
export type Link = (key: string) => string | undefined

/** Hosts write the keys in any case. */
export const readLink = (search: string): Link => {
  const given = new Map([...new URLSearchParams(search)].map(([key, value]) => [key.toLowerCase(), value]))
  return (key) => given.get(key.toLowerCase()) || undefined
}

/** The named members that the link gives, and no others. "member:key" takes one from a key of another name. */
export const given = (link: Link, members: string): Record<string, string> =>
  Object.fromEntries(
    members.split(/\s+/).flatMap((pair) => {
      const [member = '', key = member] = pair.split(':')
      const value = link(key)
      return value ? [[member, value]] : []
    }),
  )

const objectMembers = `siteId siteName locationId locationName assetId assetName treeAssetDisplay assetNameplate
  assetNumber managementClassId managementClassName locationMainDisplay locationAuxDisplay`

/** What the work is about: the asset's record where there is one, else what the link says. */
const objectOf = (link: Link, asset?: AssetRecord | null) => {
  if (!asset) return given(link, objectMembers)
  const chosen: Record<string, string | null | undefined> = { ...selectionOf.record(asset) }
  return given((key) => chosen[key] ?? undefined, `${objectMembers} assetTitle`)
}

const formStart = (link: Link) => ({
  // An object that comes as if it were scanned can't be exchanged on the form.
  createMode: link('assetId') || link('locationId') ? 'SCAN' : '',
  changeWorkCenter: true,
  ...given(link, 'routeSource fromFormId'),
})

const basicTypes = ['RM', 'PM', 'INS', 'AM', 'OH', 'OT', 'IT']

/** The `sourceData` of the work-order form. */
export const orderSource = (link: Link, asset?: AssetRecord | null) => ({
  ...formStart(link),
  createWoParam: { ...objectOf(link, asset), ...given(link, 'projectId projectName projectTaskId projectTaskName') },
  ...given(link, link('sourceType') === 'ProjectTask' ? 'sourceType sourceId:projectTaskId' : 'sourceType sourceId'),
  ...(basicTypes.includes(link('basicType') ?? '') && given(link, 'basicType')),
})

/** The `sourceData` of the request form. */
export const requestSource = (link: Link, asset?: AssetRecord | null) => ({
  ...formStart(link),
  createWoParam: {
    ...objectOf(link, asset),
    ...given(link, 'srTypeId:typeId reporterId:contactId contacts:contactName contactMobile:contactPhone failureTime'),
  },
})

/** The `sourceData` of the conversion, less the request's faults. */
export const conversionSource = (link: Link) => ({
  sourceType: 'SR',
  ...given(link, 'sourceId sourceType sourcePage'),
  rootType: 'sr-to-wo',
  changeWorkCenter: false,
  createWoParam: {
    ...given(
      link,
      `name siteId siteName assetId assetName locationId locationName priorityId priorityName
      schedualedStart schedualedFinish durationSchedualed durationUom
      workcenterId workcenterName workcenterPeopleId workcenterPeopleName`,
    ),
    userPictureType: 'text',
    userPicture: link('workcenterPeopleName')?.slice(-2) ?? '',
  },
})
