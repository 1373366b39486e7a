/*
 * Lists in order what keeps a service request from being sent. Shared checks come from formChecks,
 * and where a request differs, the shared check is spread first so that the members after it
 * replace its words or condition. The conditions read the same choices that fill the sent record.
 */
import type { Dayjs } from 'dayjs'
import type { Check } from '../ordered-checks'
import { serverTime } from '../server-time'
import { formChecks } from './checks'
import { needsClass, showsShutdown, type CreationForm } from './form'
import { acceptanceLines, asksForFinish, asksForStart } from './request-choices'
import { needShutOf } from './shutdown'
import { requires } from './switches'

const select = 'LBL_PLEASE_SELECT'

/** What a service request may lack, in its order. */
export const requestChecks = (label: (key: string) => string, now: () => Dayjs): Check<CreationForm>[] => {
  const shared = formChecks(label)
  return [
    // Without its class the form shows nothing else that could be asked for.
    { ...shared.professionalClass, missing: (form) => needsClass(form) && !form.params.managementClassId },
    { missing: ({ params }) => !params.contacts, title: 'LBL_INPUT_GENERAL_HINT', field: 'contacts' },
    { missing: ({ params }) => !params.contactMobile, title: '请填写联系人号码', field: 'contactMobile' },
    { ...shared.customer, text: 'LBL_REFERENCE_OBJ' },
    shared.object,
    shared.fault,
    shared.country,
    shared.street,
    shared.failureTime,
    shared.configuredField,
    shared.priority,
    {
      missing: (form) =>
        (asksForStart(form) && !form.params.startTime) || (asksForFinish(form) && !form.params.finishTime),
      title: select,
      text: 'LBL_APPOINTMENT_TYPE',
      // One check covers both ends, so a start that is filled means that the finish is missing.
      field: ({ params }) => (params.startTime ? 'maintenanceFinishTime' : 'maintenanceStartTime'),
    },
    {
      ...shared.shutdown,
      // Without an asset nothing is asked here, even where the type requires the shutdown.
      missing: ({ params, switches, shutdown }) =>
        params.assetId && requires(switches.shutdownTimeCtl) && needShutOf(shutdown) === null,
    },
    shared.shutdownStart,
    {
      // One line without a work centre is enough, and a request without classes still yields one
      // line.
      missing: (form) => acceptanceLines(form).some(({ assignment }) => !assignment.workcenterId),
      title: select,
      text: 'LBL_ASSIGNED_TO',
      field: 'workcenter',
    },
    {
      // The clock is read at each check, and a start equal to it passes.
      missing: (form) => showsShutdown(form) && serverTime(form.shutdown.downtimeStart).isAfter(now()),
      title: '请选择',
      text: '请选择小于当前时间的关停开始时间',
      field: 'downtimeStart',
    },
  ]
}
