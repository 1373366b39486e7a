/*
 * Takes in the form of a service request, as a draft or for good, and serves the lists of places
 * and people that the form offers. Saving runs in a fixed order: refuseGaps checks what was sent,
 * moreOf and saveRequest shape it, storeRequest writes the request, and faults, files and sources
 * follow under its id. When several centres are asked to take it on, the first attempt is answered
 * with a choice of participants and stores nothing. Texts from the form may be missing, null or
 * empty, so most values get a fallback before they are stored.
 */
import { byId, type Data } from '../../data'
import { requestFields } from '../../data/requests/request-types'
import { Refusal } from '../../envelope'
import { get, paged, post, type Call } from '../../operation'
import { linkFiles, type SentFile } from '../capture/files'
import { addFault } from '../faults/faults'
import { holds, pageOf } from '../lists'
import { has } from '../look-ups'
import { locationRow } from '../objects/records'
import { dashed, slashed } from '../times'
import { storeRequest } from './books'

const area = 'tova_maint_pf'
/**
 * Marks file links as belonging to requests. Removing old links and adding new ones must use the
 * same mark, or files would pile up with each save.
 */
const form = 'tova_servicerequest'

type Text = string | null | undefined

/**
 * The names of the text members, spelled out from their parts: 'srType' with 'Id' gives srTypeId,
 * and 'contact' with 's' gives contacts.
 */
type TextMember =
  | `${'srType' | 'site' | 'priority' | 'location' | 'asset' | 'customer' | 'customerAdd' | 'org'}Id`
  | `${'start' | 'finish' | 'shutdown' | 'failure' | 'maintenance'}Time`
  | `contact${'s' | 'Mobile' | 'Other'}`
  | ('id' | 'name' | 'description' | 'warranty' | 'appointmentCode' | 'participantIds')
  | ('country' | 'province' | 'city' | 'addressName' | 'addressDesc' | 'longitude' | 'latitude')

/**
 * What the form may send. Nothing in it is required by the type, so refuseGaps has to run before
 * code that takes a member for granted.
 */
type SentRequest = Partial<Record<TextMember, Text>> & {
  needShut?: number | null
  srAcceptList?: Partial<Record<'professionalClassId' | 'workcenterId' | 'workcenterPeopleId', Text>>[]
  srFailureDTOList?: Parameters<typeof addFault>[2][]
  fileLogs?: { attachmentInfo: SentFile[] }[]
  srSources?: { sourceReference?: Text }[]
}

const refuseGaps = ({ data, user, sent }: Call<SentRequest>, isDraft: boolean) => {
  // External users may create requests without holding the right for it.
  if (!user.rights.SR?.add && !user.external)
    throw new Refusal('没有创建服务请求的权限', 'You have no right to create requests')
  if (!has(data.sites, sent.siteId) || !has(data.requestTypes, sent.srTypeId))
    throw new Refusal('区域和类型不能为空', 'The site or the type is missing')
  // A draft needs no more than a site and a type, without which the request could not be stored;
  // the rest may be filled in later.
  if (isDraft) return
  if (!has(data.priorities, sent.priorityId)) throw new Refusal('优先级不能为空', 'The priority is missing')
  // The length is tested as well, because `every` is true for an empty list. The save operation
  // relies on this when it counts the lines.
  if (!sent.srAcceptList?.length || !sent.srAcceptList.every((line) => has(data.workCentres, line.workcenterId))) {
    throw new Refusal('受理方不能为空', 'Nobody is named to take on the request')
  }
}

/**
 * Gathers what has no member of its own on a request. It is stored as `more` and laid over the
 * defaults when the request is read, so a key left out here lets the default show.
 */
const moreOf = (sent: SentRequest) => {
  const { country, province, city, addressName, addressDesc, longitude: mapLng, latitude: mapLat } = sent
  const isAppointed = sent.maintenanceTime === 'DESIGNATED'
  const fields = requestFields[sent.srTypeId ?? ''] ?? []
  // The fields of the type come first with an empty text as fallback, so that the members named
  // below replace them. Conditional members are left out entirely: without an address or city
  // there is no mapLocation, and finishTime is kept only for an appointment of the kind 'section'.
  return {
    ...Object.fromEntries(fields.map(({ fieldLogo }) => [fieldLogo, sent[fieldLogo as TextMember] ?? ''])),
    contacts: sent.contacts,
    contactMobile: sent.contactMobile,
    contactOther: sent.contactOther,
    warranty: sent.warranty ?? '',
    failureTime: dashed(sent.failureTime),
    customerAddId: sent.customerAddId,
    ...(sent.orgId && { srOrgId: sent.orgId }),
    ...(isAppointed && { appointmentCode: sent.appointmentCode }),
    ...(isAppointed && sent.appointmentCode === 'section' && { finishTime: slashed(sent.finishTime) }),
    ...((addressName || city) && {
      mapLocation: { country, province, city, addressName, addressDesc, mapLng, mapLat },
    }),
  }
}

/** Faults and files are sent whole, and take the place of those that a stored request has. */
const saveRequest = (call: Call<SentRequest>, status: 'DRAFT' | 'APPROVED') => {
  const { data, sent } = call
  // An asset id that is not in the data is stored as '0'. A known asset also lends its location
  // when none was sent.
  const asset = data.assets.find(({ id }) => id === sent.assetId)
  const lines = (sent.srAcceptList ?? []).map((line) => ({
    classId: line.professionalClassId || '0',
    workCentreId: line.workcenterId || '0',
    memberId: line.workcenterPeopleId || '0',
  }))
  // Comes before faults and files are touched, because it may refuse a request that is no longer a
  // draft or rejected, or is not the user's own. An empty list of lines still yields one line,
  // here with centre '0'.
  const { id } = storeRequest(
    call,
    {
      id: sent.id,
      status,
      name: sent.name ?? '',
      description: sent.description ?? '',
      typeId: sent.srTypeId!,
      siteId: sent.siteId!,
      priorityId: sent.priorityId || '0',
      assetId: asset?.id ?? '0',
      locationId: sent.locationId || asset?.locationId || '0',
      customerId: sent.customerId || '0',
      workCentreId: lines[0]?.workCentreId ?? '0',
      memberId: lines[0]?.memberId,
      appointedTime: (sent.maintenanceTime === 'DESIGNATED' && slashed(sent.startTime)) || undefined,
      needShut: !!sent.needShut,
      downtimeStart: slashed(sent.shutdownTime),
      more: moreOf(sent),
    },
    lines,
  )

  // Uses the id that was returned, which for a new request did not exist before. Clearing first
  // keeps a second save from doubling the faults.
  data.faults = data.faults.filter(({ srId }) => srId !== id)
  for (const fault of sent.srFailureDTOList ?? []) addFault(data, { srId: id }, fault)
  // Both mark and id have to match for a link to go, so files of other forms stay even where the
  // ids are alike.
  data.fileLinks = data.fileLinks.filter(({ formMark, pkId }) => formMark !== form || pkId !== id)
  linkFiles(call, form, id, sent.fileLogs?.[0]?.attachmentInfo ?? [])
  // Sources are booked on the first save only. A draft saved again carries its id, and booking
  // then would repeat the entries. Sources that are not known work orders are passed over.
  for (const { sourceReference: sourceId } of sent.id ? [] : (sent.srSources ?? [])) {
    if (sourceId && has(data.workOrders, sourceId))
      data.origins.push({ kind: 'SR', recordId: id, sourceKind: 'WO', sourceId })
  }
  return [{ id }]
}

const departmentsOf = ({ departments }: Data, departmentId: string) =>
  departments.filter(({ id }) => id === departmentId)

/** The people of the centres that answer for a request; their planners have to take part. */
const participantsOf = ({ data, user: { language }, sent }: Call<SentRequest>) => {
  // Takes the members of the centres named in the lines, without those of centres below.
  const places = data.members.filter((place) =>
    sent.srAcceptList?.some((line) => line.workcenterId === place.workCentreId),
  )
  // Someone with places in several of these centres is listed once. Being planner in one of them
  // is enough for mustFlag, even if he is a plain member in another.
  return [...new Set(places.map(({ personId }) => personId))].map((id) => {
    const { name, number, departmentId } = byId(data.people, id)
    return {
      id,
      number,
      name: name[language],
      deptName: departmentsOf(data, departmentId)[0]?.name[language] ?? '',
      mustFlag: places.some(({ personId, planner }) => personId === id && planner),
    }
  })
}

/** What the form of a request asks and sends. */
export const operations = [
  // A request for several classes names who takes part; until it does, nothing is stored.
  post<SentRequest>(area, 'postSrSave', (call) => {
    refuseGaps(call, false)
    // Null and an empty text count as no answer, so the form is asked again. With a single line
    // the question does not arise and the request is stored at once.
    const asks = call.sent.srAcceptList!.length > 1 && !call.sent.participantIds
    return asks ? [{ needChooseParticipant: true, participants: participantsOf(call) }] : saveRequest(call, 'APPROVED')
  }),

  post<SentRequest>(area, 'postSrDraftSave', (call) => {
    refuseGaps(call, true)
    return saveRequest(call, 'DRAFT')
  }),

  get(
    'tova_base_data',
    'getLocationListApi',
    ['siteId', 'parentId', 'permType', 'managementClassId', 'currentLevelId', ...paged],
    ({ data, user, sent }) =>
      data.locations
        .filter(({ siteId, parentId }) => siteId === sent.siteId && parentId === (sent.parentId || '0'))
        .map((place) => locationRow(data, place, user.language)),
  ),

  get('tova_base_data', 'GetBosUserListApi', ['userId', 'keyword', ...paged], ({ data, user: { language }, sent }) =>
    pageOf(
      data.people
        .filter(({ external, name }) => !external && holds(name[language], sent.keyword))
        .map(({ id, name, phone, departmentId }) => ({
          id,
          name: name[language],
          phone,
          organizationDTOS: departmentsOf(data, departmentId).map((one) => ({
            name: one.name[language],
            mainOrg: true,
          })),
        })),
      sent,
    ),
  ),
]
