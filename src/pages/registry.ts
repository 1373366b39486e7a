/*
 * Gives each address the function that fetches its page, with the options for showing it. No page
 * is loaded here: `load` starts the import when it is called, and a failed fetch rejects the
 * promise it returns. Options that many pages share are spread in from small objects; an entry
 * without them lacks the keys. The labels are imported for their side effect, which runs before
 * the registry exists. The trial pages come last, and where `__TRIAL__` is false the spread adds
 * no keys.
 */
import '@/core/all-labels'

/** Addresses that only a configured entry can lead to. They show their bar, and that there is nothing. */
const empty = () => import('@/pages/EmptyPage.vue')

/**
 * Shared by the three addresses of web tabs. A module is evaluated once, so the three get the same
 * component, and what sets them apart has to come from the address or its query. The path is
 * written out, as in the other loaders, because a bundler needs a readable path to give a page its
 * own chunk.
 */
const webTab = () => import('@/pages/home/web/WebViewTab.vue')

/**
 * Spreading copies the flag, so a change here reaches the entries that spread it. A page without
 * it has no `pullDown` at all, not a false one: a reader has to take undefined for no.
 */
const pulls = { pullDown: true }
/**
 * Sets a colour and not `pullDown`. No entry takes both this and `pulls`; a page that should have
 * both needs both spreads.
 */
const grey = { pullBackground: '#efefef' }
/**
 * Stands on forms and also on some detail pages, such as a lead's. It goes with the address: a
 * second address for the same component would need it again.
 */
const typing = { keyboardResizes: true }

/** Every page that can be opened but the login page, by its path. They come with the labels that they show. */
export const pageRegistry = {
  'pages/host/link': { load: () => import('@/pages/host/HostLink.vue'), quits: true },
  'pages/setup/setup': { load: () => import('@/pages/account/setup/Setup.vue'), ...grey },
  'pages/setup/general-configuration': { load: empty, title: '通用设置' },
  'pages/setup/logout': { load: () => import('@/pages/account/setup/Logout.vue') },
  'pages/main/main': { load: () => import('@/pages/home/HomePage.vue'), ...pulls },
  'pages/woop-list/view/woop-list': { load: () => import('@/pages/lists/my-tasks/WoopList.vue'), ...pulls },
  'pages/inventory/view/inventory': { load: () => import('@/pages/stock/inventory/Inventory.vue'), ...pulls },
  'pages/inventory/view/material-detail': { load: () => import('@/pages/stock/inventory/MaterialDetail.vue') },
  'pages/inventory/view/serial-numbers': { load: () => import('@/pages/stock/inventory/SerialNumbers.vue') },
  'pages/inventory/view/create-mater-requisition': {
    // The address and the folder of the component are independent. Moving the component changes
    // only this import, while the key has to stay as callers write it, here with
    // `create-mater-requisition`.
    load: () => import('@/pages/stock/inventory/CreateRequisition.vue'),
  },
  'pages/comprehensive-search/view/comprehensive-search': {
    // `openMaterialSearch` comes here with `searchMaterial: true`: the query, not the address,
    // tells that materials are sought. It writes the path with a leading slash, while the keys
    // here have none.
    load: () => import('@/pages/lists/search/ComprehensiveSearch.vue'),
  },
  'pages/crm-search/view/crm-search': { load: () => import('@/pages/sales/SalesSearch.vue') },
  'pages/sr-list/view/sr-list': { load: () => import('@/pages/lists/requests/SrList.vue'), ...pulls },
  'pages/task-list/view/task-list': { load: () => import('@/pages/lists/tasks/TaskList.vue'), ...pulls },
  'pages/wo-list/wo-list': { load: () => import('@/pages/lists/orders/WoList.vue'), ...pulls },
  'pages/assemble-wo-list/assemble-wo-list': { load: () => import('@/pages/assembly/AssembleWoList.vue'), ...pulls },
  'pages/task-detail/view/task-detail': { load: () => import('@/pages/tasks/task/TaskDetail.vue'), ...grey },
  'pages/task-detail/view/task-detail-wide': {
    // A second component for a task's details, not a variant of `task-detail` chosen by a flag.
    // Both entries spread `grey`, and an option added to one has to be added to the other if they
    // are to stay alike.
    load: () => import('@/pages/tasks/task/wide/TaskDetailWide.vue'),
    ...grey,
  },
  'pages/task-detail/view/task-operation/task-logs': { load: () => import('@/pages/on-site/TaskLogs.vue') },
  'pages/task-detail/view/task-operation/asset-information-collate': {
    load: () => import('@/pages/objects/AssetInformationCollate.vue'),
  },
  'pages/task-detail/view/asset-switching/asset-switching': {
    load: () => import('@/pages/objects/AssetSwitching.vue'),
  },
  'pages/task-detail/view/task-operation/labours-detail': {
    // The offline counterpart has the same last part, `labours-detail`, under
    // `pages/offline-mode`. The whole path is the key, so the two don't clash.
    load: () => import('@/pages/on-site/LaboursDetail.vue'),
  },
  'pages/task-detail/view/task-operation/apply-picking': { load: () => import('@/pages/materials/ApplyPicking.vue') },
  'pages/task-detail/view/task-operation/materials-requisition': { load: () => import('@/pages/materials/Bill.vue') },
  'pages/task-detail/view/task-operation/material-demand': { load: () => import('@/pages/materials/DemandLine.vue') },
  'pages/task-detail/view/task-operation/sla-detail': {
    load: () => import('@/pages/on-site/SlaDetail.vue'),
  },
  'pages/task-detail/view/task-operation/overtime-report': {
    load: () => import('@/pages/on-site/OvertimeReport.vue'),
    ...typing,
  },
  'pages/task-detail/view/task-operation/material-input': { load: () => import('@/pages/materials/IssueRecord.vue') },
  'pages/task-detail/view/task-operation/material-return': {
    // Easily mixed up with `add-materials-return` below: this address loads `ReturnRequest.vue`,
    // that one `ReturnMaterials.vue`.
    load: () => import('@/pages/materials/ReturnRequest.vue'),
  },
  'pages/task-detail/view/task-operation/onhand-materials': {
    load: () => import('@/pages/materials/TaskStoreroom.vue'),
  },
  'pages/task-detail/view/task-operation/add-cost': {
    load: () => import('@/pages/on-site/AddCost.vue'),
    ...typing,
  },
  'pages/task-detail/view/task-operation/woop-material-sum-detail': {
    load: () => import('@/pages/materials/MaterialCosts.vue'),
  },
  'pages/task-detail/view/task-operation/add-tool': {
    load: () => import('@/pages/on-site/AddToolPage.vue'),
    ...typing,
  },
  'pages/task-detail/view/task-operation/tool-detail': {
    load: () => import('@/pages/on-site/ToolDetail.vue'),
  },
  'pages/task-detail/view/task-operation/asset-location-groups': {
    load: () => import('@/pages/checks/AssetLocationGroups.vue'),
  },
  'pages/task-detail/view/add-materials-demand/add-materials-demand': {
    load: () => import('@/pages/materials/AddMaterials.vue'),
  },
  'pages/task-detail/view/self-storeroom/self-storeroom': { load: () => import('@/pages/materials/SelfStoreroom.vue') },
  'pages/task-detail/view/add-materials-return/add-materials-return': {
    load: () => import('@/pages/materials/ReturnMaterials.vue'),
  },
  'pages/task-detail/view/task-operation/edit-inspection-item': {
    // The offline page with this last part spreads `typing` too, but in an entry of its own. A
    // flag changed for one isn't changed for the other.
    load: () => import('@/pages/checks/EditInspectionItem.vue'),
    ...typing,
  },
  'pages/task-detail/view/task-operation/choose-check-page': {
    load: () => import('@/pages/checks/ChooseCheckPage.vue'),
  },
  'pages/task-detail/view/task-operation/intelligent-diagnosis': {
    // The title stands here although the page has a component of its own; elsewhere in the
    // registry only addresses with `empty` have one.
    load: () => import('@/pages/tasks/task/diagnosis/IntelligentDiagnosis.vue'),
    title: '智能诊断',
  },
  'pages/task-detail/view/task-operation/reassign-task': {
    load: () => import('@/pages/tasks/task/reassign/ReassignTask.vue'),
  },
  'pages/task-detail/view/task-operation/work-route': { load: () => import('@/pages/checks/WorkRoute.vue') },
  'pages/wo-detail/view/wo-detail': { load: () => import('@/pages/tasks/order/WoDetail.vue'), ...grey },
  'pages/external-webview/external-webview': {
    load: () => import('@/pages/home/web/ExternalWebView.vue'),
  },
  'pages/external-webview/webview-tab-1': { load: webTab },
  'pages/external-webview/webview-tab-2': { load: webTab },
  'pages/external-webview/webview-tab-3': { load: webTab },
  'pages/external-webview/external-webview-header': {
    load: () => import('@/pages/home/web/ExternalWebViewHeader.vue'),
  },
  'pages/sr-detail/view/sr-detail': { load: () => import('@/pages/requests/request/SrDetail.vue'), ...grey },
  'pages/asset-alert/view/asset-alert': { load: () => import('@/pages/requests/alert/AssetAlert.vue'), ...grey },
  'pages/forget-password/forget-password-unify': {
    // The registry holds no condition that picks between this and `forget-password-alone`. Whoever
    // opens the page picks by the address.
    load: () => import('@/pages/account/password/ForgetPasswordUnify.vue'),
  },
  'pages/forget-password/forget-password-alone': {
    load: () => import('@/pages/account/password/ForgetPasswordAlone.vue'),
  },
  'pages/tova-create/view/create-sr': { load: () => import('@/pages/creation/request/CreateSr.vue'), ...grey },
  'pages/tova-create/view/create-wo': { load: () => import('@/pages/creation/order/CreateWo.vue'), ...grey },
  'pages/tova-create/view/sr-create-wo': {
    load: () => import('@/pages/creation/conversion/SrCreateWo.vue'),
    ...grey,
  },
  'pages/tova-create/view/create-outsource-application': {
    // `createOutsourceApplication` in `useRequestLinks.ts` opens this with `sourceLine` and
    // `sourceData`. A new application has '' as `sourceData`, an existing one its record, so one
    // address serves both.
    load: () => import('@/pages/solutions/outsourcing/CreateOutsourceApplication.vue'),
    ...grey,
  },
  'pages/tova-create/view/create-wo-solution': {
    // The query decides where a solution comes from: `useSolutionForm`, in the same folder, reads
    // `sourceType` and `sourceId` from the query it is given.
    load: () => import('@/pages/solutions/form/CreateWoSolution.vue'),
    ...grey,
  },
  'pages/assemble-wo/view/create-assemble-wo': {
    load: () => import('@/pages/assembly/CreateAssembleWo.vue'),
    ...grey,
  },
  'pages/assemble-wo/view/assemble-wo': { load: () => import('@/pages/assembly/AssembleWo.vue') },
  'pages/assemble-wo/view/add-component': { load: () => import('@/pages/assembly/AddComponentSample.vue') },
  'pages/speech/speech': { load: empty, title: '语音识别' },
  'pages/reg/reg': { load: empty, title: '注册' },
  'pages/pwd/pwd': { load: empty, title: '找回密码' },
  'pages/mine/mine': { load: () => import('@/pages/account/centre/UserCentre.vue') },
  'pages/leads/add-lead': { load: () => import('@/pages/sales/leads/LeadForm.vue'), ...typing },
  'pages/leads/lead-list': { load: () => import('@/pages/sales/leads/LeadList.vue'), ...pulls },
  'pages/leads/lead-detail': { load: () => import('@/pages/sales/leads/LeadDetail.vue'), ...typing },
  'pages/actions/add-action': { load: () => import('@/pages/sales/activities/ActivityForm.vue'), ...typing },
  'pages/actions/action-detail': { load: () => import('@/pages/sales/activities/ActivityDetail.vue'), ...typing },
  'pages/actions/action-list': { load: () => import('@/pages/sales/activities/ActivityList.vue'), ...pulls },
  'pages/accounts/add-account': { load: () => import('@/pages/sales/accounts/AccountForm.vue'), ...typing },
  'pages/accounts/account-detail': { load: () => import('@/pages/sales/accounts/AccountDetail.vue'), ...typing },
  'pages/accounts/account-list': { load: () => import('@/pages/sales/accounts/AccountList.vue'), ...pulls },
  'pages/opportunities/add-opportunitie': {
    // An object key matches only in the same spelling, so callers need `opportunitie` too.
    load: () => import('@/pages/sales/opportunities/OpportunityForm.vue'),
    ...typing,
  },
  'pages/opportunities/edit-opportunitie': {
    // Not the full form: this is the update of the progress. It shares `useFigures` with the form
    // at `add-opportunitie`.
    load: () => import('@/pages/sales/opportunities/OpportunityProgress.vue'),
    ...typing,
  },
  'pages/opportunities/opportunitie-list': {
    load: () => import('@/pages/sales/opportunities/OpportunityList.vue'),
    ...pulls,
  },
  'pages/opportunities/opportunitie-detail': {
    // `typing` is chosen page by page, not by kind: this detail page has it, as a lead's does,
    // while `contact-detail` has none.
    load: () => import('@/pages/sales/opportunities/OpportunityDetail.vue'),
    ...typing,
  },
  'pages/contacts/add-contact': { load: () => import('@/pages/sales/contacts/ContactForm.vue'), ...typing },
  'pages/contacts/contact-list': { load: () => import('@/pages/sales/contacts/ContactList.vue'), ...pulls },
  'pages/contacts/contact-detail': { load: () => import('@/pages/sales/contacts/ContactDetail.vue') },
  'pages/transfer/add-transfer': { load: () => import('@/pages/stock/transfers/AddTransfer.vue'), ...typing },
  'pages/transfer/transfer-list': { load: () => import('@/pages/stock/transfers/TransferList.vue'), ...pulls },
  'pages/transfer/transfer-detail': { load: () => import('@/pages/stock/transfers/TransferDetail.vue'), ...typing },
  'pages/scan-result/scan-result': { load: () => import('@/pages/lists/scan/ScanResult.vue') },
  'pages/maint-scheme/view/maint-scheme': { load: () => import('@/pages/solutions/scheme/MaintScheme.vue') },
  'pages/maint-scheme/view/create-scheme': { load: () => import('@/pages/solutions/scheme/CreateScheme.vue'), ...grey },
  'pages/classification-task-list/view/classification-task-list': {
    // The four addresses with this prefix load four components, unlike the web tabs, which share
    // one loader. A change to `pulls` reaches all four, but also the lists outside this prefix.
    load: () => import('@/pages/lists/by-card/ClassificationTaskList.vue'),
    ...pulls,
  },
  'pages/classification-task-list/view/classification-sr-list': {
    load: () => import('@/pages/lists/by-card/ClassificationSrList.vue'),
    ...pulls,
  },
  'pages/classification-task-list/view/classification-asset-alert-list': {
    load: () => import('@/pages/lists/by-card/AssetAlertList.vue'),
    ...pulls,
  },
  'pages/classification-task-list/view/classification-wo-list': {
    load: () => import('@/pages/lists/by-card/ClassificationWoList.vue'),
    ...pulls,
  },
  'pages/kbartical-detail/kbartical-detail': {
    load: () => import('@/pages/knowledge/KbArticle.vue'),
  },
  'pages/kbartical-detail/kbartical-tree': { load: () => import('@/pages/knowledge/KbTree.vue') },
  'pages/kbartical-detail/pdf-preview': { load: () => import('@/pages/knowledge/PdfPreview.vue') },
  'pages/kbartical-detail/kbartical-search': { load: () => import('@/pages/knowledge/KbSearch.vue') },
  'pages/message-list/message-list': {
    load: () => import('@/pages/home/messages/MessageList.vue'),
    ...pulls,
  },
  'pages/message-list/message-detail': { load: () => import('@/pages/home/messages/MessageDetail.vue') },
  'pages/offline-mode/view/offline-download': {
    load: () => import('@/pages/offline/download/OfflineDownload.vue'),
    ...pulls,
  },
  'pages/offline-mode/view/offline-home': { load: () => import('@/pages/offline/home/OfflineHome.vue') },
  'pages/offline-mode/view/offline-task-detail': {
    // Offline pages aren't the online ones with a flag: a task has its own component here, so a
    // change in `TaskDetail.vue` has to be weighed for this one as well.
    load: () => import('@/pages/offline/task/OfflineTaskDetail.vue'),
  },
  'pages/offline-mode/view/task-operation/task-logs': {
    // A caller has to choose between `task-detail` and `offline-mode` in the path; nothing here
    // falls back from one to the other.
    load: () => import('@/pages/offline/task/OfflineLogs.vue'),
  },
  'pages/offline-mode/view/task-operation/edit-inspection-item': {
    load: () => import('@/pages/offline/checks/OfflineChecks.vue'),
    ...typing,
  },
  'pages/offline-mode/view/task-operation/labours-detail': {
    load: () => import('@/pages/offline/task/OfflineLabour.vue'),
  },
  // Where controls are looked at and tested; the shipped build has no such page.
  ...(__TRIAL__ && {
    'pages/trial/trial': { load: () => import('@/pages/trial/TrialPage.vue') },
    'pages/trial/signed-in': { load: () => import('@/pages/trial/SignedIn.vue') },
  }),
}
