import type { ShutdownResult } from '../tasks/shutdown-entry'
import type { Words } from '../tasks/task-record'
import type { TaggedTask } from '../tasks/task-tags'
import type { Text } from '../texts'

/** Who answers for one professional class of a request. */
export interface AcceptLine {
  srAcceptId: string
  /** "APPROVED" while it waits, then "ACCEPTED". */
  statusCode?: Text
  professionalClassId?: Text
  professionalClassName?: Text
  workcenterId?: Text
  workcenterName?: Text
  /** "0" while no person is named. */
  workcenterPeopleId?: Text
  workcenterPeopleName?: Text
}

type TextMember =
  | `sr${'Number' | 'Name' | 'ReporterId' | 'OrgId' | 'OrgName' | 'SiteId' | 'SiteName'}`
  | `srType${'Id' | 'Name' | 'Icon' | 'IconType'}`
  | `srPriority${'Id' | 'Name' | 'Description' | 'Color'}`
  | `srLocation${'Id' | 'MainDisplay' | 'AuxDisplay'}`
  | `srAsset${'Id' | 'Name' | 'Number' | 'Nameplate' | 'DisplayName' | 'DisplayNumber' | 'CategoryId' | 'Title' | 'ShortName'}`
  | `${'professionalClass' | 'assetLocation' | 'customer' | 'workCenter' | 'workCenterPeople'}${'Id' | 'Name'}`
  | `contact${'s' | 'Mobile' | 'Other'}`
  | `${'failure' | 'maintenance' | 'start' | 'finish' | 'shutdown'}Time`
  | ('description' | 'creatorId' | 'mobile' | 'icon' | 'treeAssetDisplay' | 'customerAddId' | 'userSubWoCenterId')
  | ('reassignmentCode' | 'customerConfig' | 'shutdownTimeCtl' | 'appointmentCode' | 'warranty' | 'mapLocSourceName')

export interface RequestRecord extends Partial<Record<TextMember, Text>> {
  srId: string
  statusCode: string
  /** It must be accepted before work orders are made of it. */
  needAcceptFlag?: boolean | null
  outsourceFlag?: boolean | null
  contrPriceList?: unknown
  /** The user plans for a centre, `userSubWoCenterId`, that stands above the request's. */
  isUserSubWoCenter?: boolean | null
  srAcceptList?: AcceptLine[] | null
  needShut?: boolean | number | null
  maintenanceTimeText?: Words
  appointmentName?: Words
  warrantyText?: Words
  mapLocation?: Partial<
    Record<'country' | 'province' | 'city' | 'addressName' | 'addressDesc' | 'mapLat' | 'mapLng', Text>
  > | null
}

/** The record of a downtime that is told for a request. */
export const downtimeRecord = ({ srId, srAssetId }: RequestRecord, told: ShutdownResult) => ({
  needShut: told.assetNeedShut,
  srId,
  assetId: srAssetId,
  startTime: told.startDateTime,
  endTime: told.endDateTime,
  shutType: 'FAULT',
  shutSorce: 'SR',
})

/** That of a downtime that is corrected by itself: one that is taken back has no times. */
export const correctedDowntime = (request: RequestRecord, told: ShutdownResult) =>
  told.assetNeedShut
    ? downtimeRecord(request, told)
    : { needShut: false, srId: request.srId, assetId: request.srAssetId, shutType: 'PLAN_MAINT' }

export interface ConnectedTask extends Partial<
  Record<'woopStatus' | 'woopWorkcenterPeopleId' | 'woopWorkcenterPeopleName' | 'skdStatusCode' | 'userRestrict', Text>
> {
  woopId: string
}

/** A work order that was made of a request, or of such an order. */
export type ConnectedOrder = TaggedTask &
  Partial<
    Record<
      | ('woNumber' | 'name' | 'statusCode' | 'woTypeName' | 'priorityName' | 'priorityColor' | 'schedualedStart')
      | ('icon' | 'iconType' | 'workcenterName' | 'workcenterPeopleId' | 'workcenterPeopleName'),
      Text
    >
  > & { woId: string; statusName?: Words; workOrderOperationDTOList?: ConnectedTask[] | null }

export const firstTaskOf = (orders: readonly ConnectedOrder[]) => orders[0]?.workOrderOperationDTOList?.[0]

/** A cost line of the first connected work order. */
export interface RequestCost {
  id: string
  typeName?: Words | string
  description?: Text
  total?: number | Text
  unitPrice?: number | Text
  standardPrice?: number | Text
}

export interface PriceRow {
  lineName?: Text
  lineNumber?: Text
  price?: number | Text
  unit?: Text
  desc?: Text
}

export interface PriceGroup {
  name: string
  subList: PriceRow[]
}

export const priceGroups = (byName: Record<string, PriceRow[] | null> | null): PriceGroup[] =>
  Object.entries(byName ?? {}).flatMap(([name, subList]) => (subList?.length ? [{ name, subList }] : []))

export const pricesWith = (groups: readonly PriceGroup[], keyword: string) =>
  groups
    .map(({ name, subList }) => ({
      name,
      subList: subList.filter(({ lineName, lineNumber }) =>
        [lineName ?? '', lineNumber ?? ''].some((text) => text.includes(keyword)),
      ),
    }))
    .filter(({ subList }) => subList.length)
