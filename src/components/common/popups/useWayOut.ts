import { leaveHostedPage } from '@/core/host-frame'
import { t } from '@/core/labels'
import { onBackPress } from '@/runtime/pages'
import { usePrompt } from './usePrompt'

/**
 * The way out of a form: where entries would be lost, Back asks first. What this answers does the same for the arrow, and
 * for any other control that leaves the form.
 */
export const useWayOut = (hasEntries: () => boolean) => {
  const { ask } = usePrompt()

  const exit = async (go: () => void = leaveHostedPage) => {
    if (!hasEntries() || (await ask({ topicon: 'alert', title: t('LBL_ARE_YOU_SURE_EXIT'), delorexit: true }))) go()
  }

  onBackPress(() => {
    const asks = hasEntries()
    if (asks) void exit()
    return asks
  })
  return exit
}
