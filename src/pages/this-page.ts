import { t } from '@/core/labels'
import { showModal } from '@/runtime/dialogs'
import { frontPage, goBack, usePage } from '@/runtime/pages'

/** A page that ends with its write. The user may have left it while the server answered: then no other one closes. */
export const useThisPage = () => {
  const page = usePage()
  const leave = () => void (frontPage() === page && goBack())

  const tellAndLeave = async (title: string, content?: string) => {
    await showModal({ title, content, confirmText: t('LBL_CONFIRM'), showCancel: false })
    leave()
  }

  return { query: page.query, leave, tellAndLeave }
}
