/*
 * Builds the ways out of a request's page: back, to its workflow, to a scheme and to an
 * application for outside help. They read the session when they are called, so they act on what it
 * holds by then; `limited` is read once, from the query.
 */
import { leaveHostedPage } from '@/core/host-frame'
import { goBackHome } from '@/core/tabs'
import { packToast } from '@/core/toast'
import { useWrite } from '@/core/writes'
import { outsourceSource } from '@/domain/requests/source-data'
import type { OutsourceRequest, Solution } from '@/domain/tasks/task-parts'
import { openPage, usePage } from '@/runtime/pages'
import { openFilled } from '@/store/filled-forms'
import { openWorkflow } from '@/store/on-site/workflow'
import type { RequestSession } from '@/store/requests/request-session'

/** Where a request's page leads. */
export const useRequestLinks = (sr: RequestSession) => {
  const { query } = usePage()
  const { run } = useWrite()
  return {
    /** The page was opened for requesters, who don't go on to the work behind a request. */
    limited: query.route === 'tova_wgp',

    // Home is for a page reached straight from the form, without `canGoBack` and not from a web
    // view. With `sourceRoute` 'create-sr' and `canGoBack` set, `leaveHostedPage` takes over.
    goBack() {
      const cameFromForm = query.sourceRoute === 'create-sr' && !query.canGoBack && query.routeSource !== 'webview'
      if (cameFromForm) void goBackHome()
      else leaveHostedPage(query)
    },

    toWorkflow(procInstId: string) {
      const process = sr.workflowData.find(({ proInstId }) => proInstId === procInstId)
      return process ? openWorkflow(process) : packToast({ title: '数据错误' })
    },

    toMaintSchemeDetail: ({ id }: Solution) =>
      openPage('/pages/maint-scheme/view/maint-scheme', {
        solutionId: id,
        srReporterId: sr.srDetailData.creatorId,
        woCenterPeopleIsUser: false,
        taskCenterPeopleIsUser: false,
      }),

    /** Begins an application for outside help, or shows one. */
    createOutsourceApplication(application?: OutsourceRequest) {
      const open = (sourceData: OutsourceRequest | '') =>
        openPage('/pages/tova-create/view/create-outsource-application', {
          sourceLine: outsourceSource(sr.srDetailData),
          sourceData,
        })
      if (!application) return open('')
      return run(() =>
        openFilled(
          () => sr.current('connectOutsourceList'),
          () => {
            // Searched when `openFilled` calls back, so the page gets the session's record and not
            // the one handed in. If the id is no longer there, the result is undefined and `open`
            // isn't called.
            const current = sr.connectOutsourceList.find(({ id }) => id === application.id)
            return current && open(current)
          },
        ),
      )
    },
  }
}
