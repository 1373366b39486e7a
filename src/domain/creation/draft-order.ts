/** A task as its detail operation answers it, joined with its work order. */
export interface DraftTask {
  woId: string
  woopId: string
  woAssetId?: string | null
  woTypeId?: string | null
  professionalClassId?: string | null
  woDescription?: string | null
  woWorkcenterPeopleName?: string | null
  warrantyText?: { zh_CN?: string } | null
  mapLocation?: Record<string, unknown> | null
  [field: string]: unknown
}

export type DraftFault = Record<string, unknown>

/** A field that the company has added to the form. The stage lists name stages by their numbers, such as ",1,2,3,". */
export interface DraftField {
  /** The member of the record that holds the field's value. */
  fieldLogo: string
  fieldsVisible?: string | null
  fieldsRequired?: string | null
  /** The stages in which the field is locked. */
  fieldsAvailable?: string | null
  [member: string]: unknown
}

// Member of the form, and of the record where its name differs.
const formMembers = `
onlyRecorded
billno                woNumber
status                woStatusCode
name
priorityName          woPriorityName
priorityId            woPriorityId
priorityDesc          woPriorityDescription
woTypeName
woTypeId
siteId                woSiteId
siteName              woSiteName
projectId             woProjectId
projectName           woProjectName
projectTaskId         woProjectTaskId
projectTaskName       woProjectTaskName
userOrgId             customerId
userOrgName           customerName
managementClassId     professionalClassId
managementClassName   professionalClassName
assetId               woAssetId
assetName             woAssetName
assetNameplate        woAssetNameplate
treeAssetDisplay
locationId            woLocationId
locationName          woLocationName
schedualedStart       woSchedualedStart
schedualedFinish      woSchedualedFinish
durationSchedualed    woDurationSchedualed
durationUom           woDurationUom
contacts              woContacts
contactMobile         woContactMobile
workcenterId          woWorkcenterId
workcenterName        woWorkcenterName
workcenterPeopleId    woWorkcenterPeopleId
workcenterPeopleName  woWorkcenterPeopleName
warranty
needShut              woNeedShut
downtimeStart         woDowntimeStart
skdStatus             skdStatusValue
extFieldList
`

const placeMembers = `
address        addressName
longitude      mapLng
latitude       mapLat
countryName    country
provinceName   province
cityName       city
addressDesc
`

const copied = (table: string, from: Readonly<Record<string, unknown>>) =>
  Object.fromEntries(
    table
      .trim()
      .split('\n')
      .map((row) => row.split(/ +/))
      .map(([member = '', source = member]) => [member, from[source]]),
  )

const texts = (values: Record<string, unknown>) =>
  Object.fromEntries(Object.entries(values).map(([member, value]) => [member, value ?? '']))

/** Companies whose form has no field for the description get one. */
const descriptionField = (label: string): DraftField => ({
  fieldLogo: 'description',
  fieldName: label,
  fieldLabel: label,
  fieldDefault: '',
  fieldValueType: 'TEXT',
  fieldRowValueList: [],
  tips: '',
  fieldsVisible: ',1,2,3,',
  fieldsRequired: '',
  fieldsAvailable: '2,3',
})

const creation = '1'
const inCreation = (stages: string | null | undefined) => !!stages?.includes(creation)

/** The company's fields as the creation form shows them, with the draft's values. */
const fieldsOf = (record: DraftTask, fields: readonly DraftField[], label: string, newKey: () => string) => {
  const values: Record<string, unknown> = { ...record, description: record.woDescription ?? '' }
  const complete = fields.some(({ fieldLogo }) => fieldLogo === 'description')
    ? fields
    : [...fields, descriptionField(label)]
  return complete.map((field) => ({
    ...field,
    key: newKey(),
    value: values[field.fieldLogo],
    fieldVisible: inCreation(field.fieldsVisible) ? 'Visible' : 'Hide',
    fieldRequired: inCreation(field.fieldsRequired) ? 'Required' : 'Optional',
    fieldEditable: !inCreation(field.fieldsAvailable),
  }))
}

/** What the creation form takes to go on with a draft: the former entries under the form's own names. */
export const draftRequest = (
  record: DraftTask,
  parts: { faults: readonly DraftFault[]; fields: readonly DraftField[] },
  { descriptionLabel, newKey }: { descriptionLabel: string; newKey: () => string },
) => ({
  createWoParam: {
    ...copied(formMembers, record),
    description: record.woDescription ?? '',
    warrantyText: record.warrantyText?.zh_CN,
    userPictureType: 'text',
    userPicture: (record.woWorkcenterPeopleName ?? '').slice(-2),
  },
  woId: record.woId,
  woopId: record.woopId,
  addressDetail: texts(copied(placeMembers, record.mapLocation ?? {})),
  sourceMalfunction: parts.faults.map((fault) => ({ ...fault, assetId: record.woAssetId })),
  extendedFields: fieldsOf(record, parts.fields, descriptionLabel, newKey),
})
