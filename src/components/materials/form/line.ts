/*
 * Gives the rows of one line the injected form and pickers, so it has to be called during a
 * component's setup.
 */
import { computed } from 'vue'
import type { MaterialLine } from '@/domain/materials/form-line'
import { rowsOfLine } from '@/domain/materials/line-rules'
import { usePickers } from './pickers'
import { useMaterialForm } from './useMaterialForm'

/** What the rows of one line work with. */
export const useLineRows = (line: () => MaterialLine) => {
  const form = useMaterialForm()
  return {
    form,
    pick: usePickers(),
    rows: computed(() => rowsOfLine(line(), form.rules)),
    // Changes the line in place, which keeps its identity for the WeakMaps of useLineActions.
    set: (changes: Partial<MaterialLine>) => void Object.assign(line(), changes),
  }
}
