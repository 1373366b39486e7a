import { t } from '@/core/labels'
import { packToast } from '@/core/toast'
import type { PlanNotice } from '@/domain/creation/plan'
import { showModal } from '@/runtime/dialogs'

const texts = {
  startAfterFinish: 'LBL_ERR_STARTTIME_SHOULD_EARLIER',
  finishBeforeStart: 'LBL_ERR_ENDTIME_SHOULD_LATER',
  beforeFailure: '计划开始时间不能小于故障发生时间',
}

/** Tells why a plan did not take what the user has entered. */
export const tellPlanNotice = (notice: PlanNotice | undefined, title = t('LBL_MSG_NOTICE')) => {
  if (notice === 'tooLong') packToast({ title: '计划工期太长了' })
  else if (notice) void showModal({ title, content: t(texts[notice]), showCancel: false })
}
