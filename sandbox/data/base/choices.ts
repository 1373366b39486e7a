import { alertStatuses } from '../statuses'
import { words, type Words } from '../values'

/** The fixed values of form fields, by form, sub-table (or nothing) and field. */
export const choices: Record<string, Record<string, Words>> = {
  'tova_workorders//tova_warranty': {
    yes: words('保内', 'In warranty'),
    no: words('保外', 'Out of warranty'),
    unknow: words('未知', 'Unknown'),
  },
  'tova_servicerequest//tova_appointment': {
    ASAP: words('尽快', 'As soon as possible'),
    APPT: words('预约时间', 'By appointment'),
  },
  'tova_servicerequest//tova_maintenance_time': {
    1: words('上午', 'Morning'),
    2: words('下午', 'Afternoon'),
    3: words('晚间', 'Evening'),
  },
  'tova_contact_mans//tova_character': {
    OPEN: words('开朗', 'Outgoing'),
    CALM: words('稳重', 'Calm'),
    STRICT: words('严谨', 'Exact'),
  },
  'tova_asset_alert//tova_status': alertStatuses,
}
