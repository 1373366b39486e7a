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
    point: words('时间点', 'At a time'),
    section: words('时间段', 'Within a period'),
  },
  'tova_servicerequest//tova_maintenance_time': {
    ANY: words('任意时间', 'Any time'),
    DESIGNATED: words('指定时间', 'At a set time'),
  },
  'tova_contact_mans//tova_character': {
    OPEN: words('开朗', 'Outgoing'),
    CALM: words('稳重', 'Calm'),
    STRICT: words('严谨', 'Exact'),
  },
  'tova_asset_alert//tova_status': alertStatuses,
}
