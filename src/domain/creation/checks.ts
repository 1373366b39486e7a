/*
 * Decides what a creation form still lacks or contradicts, and which words and which field go with
 * the finding. Each entry tests the form with `missing`; where `title`, `text` or `field` are
 * functions, they work the finding out again from the same form, as nothing is kept between the
 * calls. Several of them therefore hold only after `missing` has been true. Most tests hang on a
 * switch of the chosen type or on the kind of plan, so the same form can pass under one type and
 * fail under another.
 */
import { fieldLabel, firstEmptyField } from '../configured-fields'
import type { Check } from '../ordered-checks'
import { failureBound } from './choices'
import {
  attachmentClasses,
  needsStreet,
  needsWholeFaults,
  showsProject,
  showsShutdown,
  type CreationForm,
} from './form'
import { isBackEntry, minuteText, showStartEndTime, type Plan } from './plan'
import { isDown } from './shutdown'
import { requires, type AttachmentClass } from './switches'

const select = 'LBL_PLEASE_SELECT'
const fillIn = 'LBL_INPUT_GENERAL_HINT'

const countOf = (form: CreationForm, { att_type_id }: AttachmentClass) => form.files[att_type_id]?.length ?? 0

/**
 * The first class in the list whose count is off, or undefined. `fileCount` calls it three times
 * on an unchanged form, so its title and text speak of the same class; a second wrong class turns
 * up once the first is put right.
 */
const miscounted = (form: CreationForm) =>
  attachmentClasses(form).find((one) => {
    // Below zero when files are lacking: 2 files against a quantity of 3 give -1, which breaks
    // EQUAL_TO but not NO_MORE_THAN; 4 files give 1, which breaks both.
    const over = countOf(form, one) - Number(one.qty_attach)
    return one.qty_ctl === 'EQUAL_TO' ? over !== 0 : one.qty_ctl === 'NO_MORE_THAN' && over > 0
  })

const lacksLocation = ({ switches, params }: CreationForm) => requires(switches.requiredLocation) && !params.locationId

/** Shared with the reassignment, whose plan is the same. */
export const planEndsCheck: Check<{ plan: Plan }> = {
  missing: ({ plan }) => showStartEndTime(plan) && !(plan.schedualedStart && plan.schedualedFinish),
  title: select,
  // The start is asked for first. `field` turns on the same condition, so words and field must
  // change together.
  text: ({ plan }) => (plan.schedualedStart ? 'LBL_DATE_PLANNED_END' : 'LBL_DATE_PLANNED_START'),
  field: ({ plan }) => (plan.schedualedStart ? 'schedualedFinish' : 'schedualedStart'),
}

/** What a creation form may lack, in the order of a work order. `label` reads texts that are made of two labels. */
export const formChecks = (label: (key: string) => string) =>
  ({
    professionalClass: {
      missing: ({ switches, params }) => requires(switches.professionalConfig) && !params.managementClassId,
      title: select,
      text: 'LBL_PRO_CLASSIFICATION',
    },
    contact: {
      // A name without a number is still incomplete, and so is a number without a name.
      missing: ({ switches, params }) =>
        requires(switches.customerConfig) && !(params.contacts && params.contactMobile),
      title: fillIn,
      text: 'LBL_CONTACT',
      field: ({ params }) => (params.contacts ? 'contactMobile' : 'contacts'),
    },
    project: {
      missing: ({ switches, params }) => requires(switches.requiredProject) && !params.projectId,
      title: select,
      text: 'LBL_PROJECT_SINGLE',
      field: 'project',
    },
    projectTask: {
      // A project that an earlier type left behind can't be completed under one that hides it.
      missing: (form) => showsProject(form) && form.params.projectId && !form.params.projectTaskId,
      title: select,
      text: 'LBL_TASKS',
      field: 'projectTask',
    },
    customer: {
      missing: ({ switches, params }) => requires(switches.customerConfig) && !params.customerId,
      title: select,
      text: 'LBL_ACCOUNT',
      field: 'customer',
    },
    object: {
      missing: (form) => lacksLocation(form) || (requires(form.switches.requiredAsset) && !form.params.assetId),
      title: select,
      text: 'LBL_REFERENCE_OBJ',
      // With both required and both empty this points to the location; once that is filled, the
      // same check comes back for the asset.
      field: (form) => (lacksLocation(form) ? 'location' : 'asset'),
    },
    fault: {
      // `takeObject` clears `malRelationFlag` when neither asset nor location is left, so no fault
      // is demanded then.
      missing: (form) =>
        (form.switches.addMalfunctionFlag === '2' || needsWholeFaults(form)) &&
        form.malRelationFlag &&
        !form.needSaveMal.length,
      title: select,
      text: 'LBL_FAILURE',
      field: 'malfunction',
    },
    wholeFaults: {
      // One unfinished line is enough. An empty list passes here, as `fault` has already caught it
      // under the same conditions.
      missing: (form) =>
        needsWholeFaults(form) && form.malRelationFlag && form.needSaveMal.some(({ isOver }) => !isOver),
      title: 'LBL_FAILURE',
      text: '完工补单类型故障未填完整',
      field: 'malfunctionNoOver',
    },
    country: {
      missing: ({ switches, addressDetail }) => requires(switches.addressConfig) && !addressDetail.countryName,
      title: select,
      text: 'LBL_ADDRESS_MAIN_INFOR',
      field: 'address',
    },
    street: {
      missing: (form) => needsStreet(form) && !form.addressDetail.address,
      title: fillIn,
      text: 'LBL_ADDRESS_ADDITIONAL',
      field: 'address',
    },
    failureTime: {
      // `takeType` fills in the present time for such a type, so this is found empty only if
      // something has emptied it since.
      missing: ({ switches, params }) => switches.isFailureType && !params.failureTime,
      title: select,
      text: 'LBL_FAILURE_OCC_TIME',
      field: 'failureTime',
    },
    configuredField: {
      // The result is an index, and 0 is a real find: testing for a truthy value would miss the
      // first field.
      missing: ({ extendedFields }) => firstEmptyField(extendedFields) >= 0,
      title: ({ extendedFields }) => `请填写${fieldLabel(extendedFields[firstEmptyField(extendedFields)]!)}`,
      field: ({ extendedFields }) => `extendedFields${firstEmptyField(extendedFields)}`,
    },
    requiredFiles: {
      // `Number` lets the flag be 1 or '1'. A class without an entry in `files` counts as 0.
      missing: (form) => attachmentClasses(form).some((one) => Number(one.required_flag) === 1 && !countOf(form, one)),
      title: fillIn,
      text: 'LBLADD_ATTACHMENT',
      field: 'attachment',
    },
    fileCount: {
      missing: miscounted,
      title: (form) => `附件数量限制为${miscounted(form)!.qty_attach}`,
      text: (form) => {
        const { att_type_name, qty_ctl } = miscounted(form)!
        return `请在【${att_type_name}${qty_ctl === 'EQUAL_TO' ? '】中添加附件' : '】中删除附件'}`
      },
      field: 'attachment',
    },
    priority: { missing: ({ params }) => !params.priorityId, title: select, text: 'LBL_PRIORITY', field: 'priority' },
    duration: {
      missing: ({ plan }) => plan.workPlanType !== 'immediate' && !isBackEntry(plan) && !plan.durationSchedualed,
      title: fillIn,
      text: 'LBL_DURATION_HINT',
      field: 'durationSchedualed',
    },
    planEnds: planEndsCheck,
    begunBeforeFailure: {
      // Texts are compared, not times, so both sides must keep one format with the largest unit
      // first.
      missing: (form) => isBackEntry(form.plan) && form.plan.schedualedStart < minuteText(failureBound(form)),
      title: 'LBL_MSG_NOTICE',
      text: '计划开始时间不能小于故障发生时间',
      field: 'failureTime',
    },
    shutdown: {
      missing: ({ params, switches, shutdown }) =>
        params.assetId && requires(switches.shutdownTimeCtl) && !shutdown.choice,
      title: select,
      text: 'LBL_SHUTDOWN_STATUS',
      field: 'needShut',
    },
    shutdownStart: {
      // Without `showsShutdown` a shutdown left from an earlier type would block the form over a
      // field that the user can't see.
      missing: (form) => showsShutdown(form) && isDown(form.shutdown) && !form.shutdown.downtimeStart,
      title: select,
      text: 'LBL_SHUTDOWN_START',
      field: 'downtimeStart',
    },
    shutdownFinish: {
      // Only work entered afterwards must know when the shutdown ended; for planned work the start
      // is enough.
      missing: (form) =>
        showsShutdown(form) && isDown(form.shutdown) && isBackEntry(form.plan) && !form.shutdown.downtimeFinish,
      title: fillIn,
      text: () => label('LBL_SHUTDOWN') + label('LBL_END_TIME'),
      field: 'downtimeFinish',
    },
    workCentre: {
      // The centre alone is enough here. Under PEOPLE_REQUIRED, though, `ruledAssignment` empties
      // a proposal that names no person, and that ends up in this check.
      missing: ({ assignment }) => !assignment.workcenterId,
      title: select,
      text: 'LBL_DISPATCH_INFORMATION',
      field: 'workcenter',
    },
    returns: {
      missing: ({ plan, switches, materialsReturn }) =>
        isBackEntry(plan) && switches.itemReturn === 'MUST_RETURN' && !materialsReturn.length,
      title: '请填写退料信息',
      field: 'materialsReturn',
    },
    overrunReport: {
      missing: (form) => form.overTimeReportTimeStamp && !form.overtimeReport,
      title: select,
      text: '故障报备',
      field: 'overtimeReport',
    },
  }) satisfies Record<string, Check<CreationForm>>
