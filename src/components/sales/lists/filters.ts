import type { ChipSection, FilterDescription, PickLine } from '@/components/common/lists/filtered/description'
import type { ConditionName } from '@/domain/lists/conditions'
import { lookups } from '@/services/sales/choices'
import LookupFilterPicker from './LookupFilterPicker.vue'

/** A status or an order, and what the server calls it. */
export interface Coded {
  name: string
  code: string
}

export const prospectOrders: Coded[] = [
  { name: '修改时间 由晚到早', code: 'modifytime desc' },
  { name: '修改时间 由早到晚', code: 'modifytime asc' },
  { name: '预计投标/商洽日期 由早到晚', code: 'tova_expt_bidding_date asc' },
]

const pick = (label: string, key: ConditionName, nameKey: ConditionName, params: object): PickLine => ({
  label,
  key,
  nameKey,
  picker: LookupFilterPicker,
  props: (conditions) => ({ params, conditions, idKey: key, nameKey }),
})

/** The panel of the leads and of the opportunities: their own chips, then owner and department. */
export const prospectFilter = (chips: ChipSection[]): FilterDescription => ({
  chips: chips.map((section) => ({ ...section, unfolded: true })),
  picks: [
    pick('跟进负责人', 'ownerId', 'ownerName', lookups.users),
    pick('负责部门', 'organizationId', 'organizationName', lookups.departments),
  ],
  resetWaits: true,
})
