import { session } from '@/core/session'
import type { WorkflowProcess } from '@/domain/tasks/task-parts'
import { openPage } from '@/runtime/pages'

/** Shows a form of the host's workflow; the user is signed in there on the way. */
const openForm = (form: string, query: Record<string, string>) => {
  const server = session.baseAddress()
  return openPage('/pages/external-webview/external-webview-header', {
    pageTitle: '流程图',
    externalUrl: `${server}/accessTokenLogin.do?access_token=${encodeURIComponent(session.token())}&redirect=`,
    redirect: `${server}/mobile.html?#/form/${form}?${new URLSearchParams(query)}`,
  })
}

/** The open approval of a process, or its chart when none is open. */
export const openWorkflow = ({ proInstId, taskId }: WorkflowProcess) =>
  taskId
    ? openForm('wf_approvalpagemobile_bac', { taskId, type: 'toHandle', onlyView: 'true' })
    : openForm('tova_viewflowchartmobile', { procInstId: proInstId })

/** The chart of the process that a report or a bill goes through. */
export const openFlowChart = (id: string) => openForm('tova_viewflowchartmobile', { id })
