import type { Entry } from '../../data/base/catalogue'
import { requestFormRules } from '../../data/requests/form-rules'
import { get, paged, type Call } from '../../operation'

const named = ({ user }: Pick<Call, 'user'>, { id, number, name }: Entry) => ({ id, number, name: name[user.language] })

/** What work is sorted by, for filters and forms. Every type and priority holds at every site. */
export const operations = [
  // People from outside may ask for work at the headquarters alone.
  get('tova_base_data', 'getSiteList', ['permType'], (call) =>
    call.data.sites.map((site, at) => ({ ...named(call, site), enableExternal: at === 0 })),
  ),

  get('tova_maint_pf', 'getPriorityByType', ['type', 'billTypeId'], (call) =>
    call.data.priorities.map((priority) => ({ ...named(call, priority), bgColor: priority.color })),
  ),

  get('tova_assets', 'getMgmtByUser', paged, (call) => call.data.classes.map((each) => named(call, each))),

  get('tova_visualization', 'getWorkOrderType', ['siteIds'], (call) =>
    call.data.workOrderTypes.map((type) => named(call, type)),
  ),

  get('tova_assets', 'getSrType', ['activeFlag', 'siteIds', 'id'], (call) =>
    call.data.requestTypes
      .filter(({ id }) => !call.sent.id || id === call.sent.id)
      .map((type) => ({ ...named(call, type), ...requestFormRules(type.id), icon: type.icon, iconType: 'ICON' })),
  ),
]
