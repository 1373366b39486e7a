import { showModal } from '@/runtime/dialogs'
import { frontPage, goBack, usePage } from '@/runtime/pages'
import { t } from './labels'

/** For what follows an answer: it changes the page that asked, and none that the user has come to since. */
export const useThisPage = () => {
  const page = usePage()
  const isInFront = () => frontPage() === page
  const leave = () => void (isInFront() && goBack())

  const tellAndLeave = async (title: string, content?: string) => {
    if (!isInFront()) return
    await showModal({ title, content, confirmText: t('LBL_CONFIRM'), showCancel: false })
    leave()
  }

  return { query: page.query, isInFront, leave, tellAndLeave }
}
