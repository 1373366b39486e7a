/*
 * Gives the form settings for a type of work order by laying the type's own entries over a common
 * base. The merge is shallow and the later value wins: MAINT turns asset_config to REQUIRED and
 * keeps failure_required at '0'. A type without an entry gets the base alone, since spreading
 * undefined adds nothing.
 */
import { text } from '../texts'
import { id } from '../values'

/**
 * Keys that are not listed here, such as priorityId or createAsset, are absent from the result
 * unless the type sets them.
 */
const usual = {
  asset_config: 'NOT_REQUIRED',
  location_config: 'NOT_REQUIRED',
  professionalConfig: 'INVISIBLE',
  customerConfig: 'INVISIBLE',
  addressConfig: 'INVISIBLE',
  project_config: 'INVISIBLE',
  failure_required: '0',
  reportingKey: 'INVISIBLE',
  warrenty_source: 'INVISIBLE',
  warrenty_config: 'EMPTY',
  workcenter_ctl: 'NO_CONTROL',
  toolInput: 'ALL',
  descDefaultText: '',
  wotype_att_class: [],
}

/**
 * The number n picks the attachment class and is no position: INSTALL lists 3, 1, 2.
 */
const files = (n: number, att_type_name: string, show_node: string) => ({
  att_type_id: id('attachmentClasses', n),
  att_type_name,
  show_node,
  required_flag: 0,
  qty_ctl: 'NO_MORE_THAN',
  qty_attach: 3,
  show_form: 'FILES,PICTURE,SHOT,',
})

/**
 * Entries are typed as plain objects, so a misspelt key compiles and leaves the usual value in
 * force.
 */
const byType: Record<string, object> = {
  // A repair goes to a person, may be planned in every way, and is held to the service time.
  REPAIR: {
    failure_required: '1',
    reportingKey: 'REQUIRED',
    warrenty_source: 'ASSET',
    warrenty_config: 'UNKNOW',
    workcenter_ctl: 'PEOPLE_REQUIRED',
    createAsset: true,
    skdMode: '',
  },
  MAINT: { asset_config: 'REQUIRED', project_config: 'NOT_REQUIRED', priorityId: id('priorities', 3) },
  INSPECT: {
    location_config: 'REQUIRED',
    professionalConfig: 'REQUIRED',
    shutdownTimeCtl: 'INVISIBLE',
    workcenter_ctl: 'ORG_REQUIRED',
    priorityId: id('priorities', 4),
    descDefaultText: text('按巡检路线逐点检查', 'Check the points in the order of the route'),
  },
  INSTALL: {
    customerConfig: 'NOT_REQUIRED',
    addressConfig: 'REQUIRED',
    project_config: 'NOT_REQUIRED',
    warrenty_source: 'LOCKED',
    warrenty_config: 'OUT',
    priorityId: id('priorities', 3),
    wotype_att_class: [
      files(3, text('安装图纸', 'Drawings'), 'CREATE'),
      files(1, text('开工照片', 'Photos before work'), 'START'),
      files(2, text('完工照片', 'Photos after work'), 'FINISH'),
    ],
  },
}

/** What the creation form shows and asks for under a type of work order. */
export const formRules = (typeNumber: string) => ({ ...usual, ...byType[typeNumber] })
