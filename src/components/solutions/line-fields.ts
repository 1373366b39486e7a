import { shallowRef } from 'vue'
import type { LineField } from '@/components/common/line-editor/fields'
import { unitPicker } from '@/components/common/line-editor/look-ups'
import type { PickerRow } from '@/components/common/pickers/sources'
import { told } from '@/core/http'
import { t } from '@/core/labels'
import type { CostDetail } from '@/domain/solutions/outsourcing'
import type { TypedLine } from '@/domain/solutions/solution-lines'
import { getLineTypes } from '@/services/solutions/maint-scheme'

/** What the sheets of solutions and applications have in common. */

export const choose = (label: string) => `${t('LBL_PLEASE_SELECT')}${t(label)}`

/** Whether the company has types of such lines; "unread" where they could not be read. */
export type HasTypes = boolean | 'unread'

/** Reads the line types of a catalogue. `brings` tells what a line takes from its type. */
export const useLineTypes = <Line extends TypedLine>(
  catalogue: 'MATERIAL' | 'SERVICE',
  brings: (type: PickerRow) => Partial<Line>,
  onRead: (any: HasTypes) => void,
) => {
  const types = shallowRef<PickerRow[]>([])
  const readTypes = () =>
    getLineTypes(catalogue).then(
      (rows) => onRead((types.value = rows).length > 0),
      (failure) => {
        told(failure)
        onRead('unread')
      },
    )
  void readTypes()

  const typeField: LineField<Line> = {
    kind: 'tags',
    name: 'lineTypeId',
    label: 'LBL_PLEASE_SELECT_ROW_TYPE',
    required: true,
    options: () => types.value.map(({ id, name }) => ({ value: String(id), name: String(name) })),
    none: () => t('LBL_EXPENSE_TYPE_MISSING'),
    set: (line, id) => ({ ...line, ...brings(types.value.find((type) => type.id === id)!) }),
  }
  return { readTypes, typeField, onlyType: () => (types.value.length === 1 ? brings(types.value[0]!) : {}) }
}

export const costUnitField: LineField<CostDetail> = {
  kind: 'lookup',
  name: 'uomName',
  label: '计量单位',
  required: true,
  picker: unitPicker,
  set: (cost, { id, name }) => ({ ...cost, uomId: String(id), uomName: String(name) }),
}

export const costRemarksField: LineField<CostDetail> = {
  kind: 'note',
  name: 'description',
  label: '备注',
  placeholder: '请填写备注',
}
