import { byId, type Data } from '../../data'
import { choices } from '../../data/base/choices'
import type { Person } from '../../data/people/people'
import type { Task } from '../../data/tasks/work'
import { get } from '../../operation'
import { memberName, taskRow } from '../rows'

const area = 'tova_maint_pf'

/** What the user may do with a task: its own person, a planner of its work centre, or anyone else. */
const standing = ({ members }: Data, task: Task, user: Person) => {
  const own = members.filter(({ personId }) => personId === user.id)
  if (own.some(({ workCentreId, planner }) => planner && workCentreId === task.workCentreId)) return 'TASK_MGR'
  return own.some(({ id }) => id === task.memberId) ? 'TASK_OWNER' : 'VIEWER'
}

/** A task joined with all of its work order. */
const taskRecord = (data: Data, task: Task, user: Person) => {
  const { language } = user
  const order = byId(data.workOrders, task.woId)
  const type = byId(data.workOrderTypes, order.typeId)
  const priority = byId(data.priorities, order.priorityId)
  const asset = byId(data.assets, order.assetId)
  const location = byId(data.locations, order.locationId)
  const projectTask = data.projectTasks.find(({ id }) => id === order.projectTaskId)
  const only = data.tasks.filter(({ woId }) => woId === order.id).length === 1
  return {
    ...taskRow(data, task, user),
    name: task.name,
    woDescription: order.description,
    woopStatusCode: task.status,
    woStatusCode: order.status,
    userRestrict: standing(data, task, user),
    taskOrder: only ? 'ONLY' : 'CENTER',
    onlyRecorded: 'false',
    woPriorityId: priority.id,
    woPriorityName: priority.name[language],
    woPriorityDescription: priority.name[language],
    woTypeId: type.id,
    woTypeName: type.name[language],
    woTypeClosedRules: type.rules.woTypeClosedRules,
    woSiteId: order.siteId,
    woSiteName: byId(data.sites, order.siteId).name[language],
    woProjectId: projectTask?.projectId ?? '0',
    woProjectName: projectTask ? byId(data.projects, projectTask.projectId).name[language] : '',
    woProjectTaskId: order.projectTaskId,
    woProjectTaskName: projectTask?.name[language] ?? '',
    customerId: '0',
    customerName: '',
    professionalClassId: order.classId,
    professionalClassName: byId(data.classes, order.classId).name[language],
    woAssetId: asset.id,
    woAssetName: asset.name[language],
    woAssetNameplate: asset.nameplate,
    treeAssetDisplay: `${asset.name[language]} ${asset.number}`,
    woopAssetId: asset.id,
    woLocationId: location.id,
    woLocationName: location.name[language],
    woopLocationId: location.id,
    woopAssetLocationId: '0',
    woSchedualedFinish: order.plannedFinish,
    woDurationSchedualed: 1,
    woDurationUom: 'HOUR',
    woContacts: byId(data.people, order.reporterId).name[language],
    woContactMobile: byId(data.people, order.reporterId).phone,
    woWorkcenterId: order.workCentreId,
    woWorkcenterName: byId(data.workCentres, order.workCentreId).name[language],
    woWorkcenterPeopleId: order.memberId,
    woWorkcenterPeopleName: memberName(data, order.memberId, language),
    woopWorkcenterName: byId(data.workCentres, task.workCentreId).name[language],
    woopWorkcenterPeopleName: memberName(data, task.memberId, language),
    warranty: 'unknow',
    warrantyText: choices['tova_workorders//tova_warranty']!.unknow,
    woNeedShut: order.needShut,
    woDowntimeStart: order.downtimeStart,
    skdStatusValue: order.scheduling === 'RELEASED' ? '' : order.scheduling,
    woSign: 'NO_REQUIRED',
    woSignMethods: '',
    offlineStatus: '',
    extFieldList: [],
  }
}

interface Field {
  fieldLogo: string
  fieldLabel: string
  fieldValueType: 'TEXT' | 'LIST'
  values?: string[]
  /** The stages in which the field may not be changed. */
  fieldsAvailable: string
}

const fields: Field[] = [
  { fieldLogo: 'tova_ext_meter', fieldLabel: '运行小时数', fieldValueType: 'TEXT', fieldsAvailable: '2,3' },
  {
    fieldLogo: 'tova_ext_shift',
    fieldLabel: '报修班次',
    fieldValueType: 'LIST',
    values: ['早班', '中班', '夜班'],
    fieldsAvailable: '3',
  },
]

/** One task with everything around it. */
export const operations = [
  get<{ woopId: string }>(area, 'getWoOperationDetailList', ({ data, user, sent }) =>
    data.tasks.filter(({ id }) => id === sent.woopId).map((task) => taskRecord(data, task, user)),
  ),

  get<{ woIds: string; srId: string }>(area, 'getWoSlaCommitmentList', ({ data, sent }) =>
    data.commitments.filter(({ originWoId }) => sent.woIds?.split(',').includes(originWoId)),
  ),

  get<{ id: string }>(area, 'getAppraisalResults', ({ data, sent }) => {
    const order = data.workOrders.find(({ appraisalId }) => appraisalId === sent.id)
    const task = data.tasks.find(({ woId }) => woId === order?.id)
    return order && task && { woId: order.id, woopId: task.id, woSiteId: order.siteId, woopAssetId: order.assetId }
  }),

  get<{ woTypeId: string; mgmtClassId: string }>('tova_setup', 'getInterfaceTempByWoType', ({ data, sent }) => ({
    fieldRowDTOList:
      data.workOrderTypes.find(({ id }) => id === sent.woTypeId)?.number === 'REPAIR'
        ? fields.map(({ values = [], ...field }) => ({
            ...field,
            fieldName: field.fieldLabel,
            fieldDefault: '',
            tips: '',
            fieldsVisible: ',1,2,3,',
            fieldsRequired: '',
            fieldRowValueList: values.map((lineName, n) => ({ id: String(n + 1), lineName })),
          }))
        : [],
  })),
]
