import { told } from '@/core/http'
import { t } from '@/core/labels'
import { reading } from '@/core/writes'
import { showModal } from '@/runtime/dialogs'
import { assembleWoService } from '@/services/assembly/assemble-wo'

export const notify = (content: string) => showModal({ content, confirmText: t('LBL_CONFIRM'), showCancel: false })

/** The material or part of a code. Where there is none, the user has been told. */
export const lookUp = async (code: string) => {
  const came = await reading(() => assembleWoService.getMaterialInfoApi(code)).catch(told)
  if (came?.data && Object.keys(came.data).length) return came.data
  if (came) void notify('未查询到相应数据')
  return undefined
}
