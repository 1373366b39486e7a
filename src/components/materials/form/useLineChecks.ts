import { useGaps } from '@/components/common/forms/useGaps'
import { usePrompt } from '@/components/common/popups/usePrompt'
import { t } from '@/core/labels'
import { doubts, judged, lineChecks } from '@/domain/materials/line-rules'
import type { TaskMaterialData } from '@/domain/materials/records'
import type { MaterialForm } from './useMaterialForm'

/** What a submit does first. Its answer is false once the user has read what a line lacks, or has thought again. */
export const useLineChecks = (form: MaterialForm) => {
  const { passes, show } = useGaps()
  const { ask } = usePrompt()

  return async (saved?: TaskMaterialData) => {
    await form.settled()
    const { rules, lines } = form
    for (const line of lines) if (!(await passes(judged(line, rules!), lineChecks))) return false
    if (!form.typeActive) {
      await show({ title: 'LBL_PLEASE_SELECT', text: 'LBL_TYPE_SINGLE' })
      return false
    }
    for (const title of doubts(lines, rules!.issuing, saved)) {
      if (!(await ask({ topicon: 'alert', title, confirmText: t('LBL_CONFIRM'), cancelText: t('LBL_CANCEL') })))
        return false
    }
    return true
  }
}
