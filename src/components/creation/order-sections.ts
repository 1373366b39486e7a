/*
 * Describes the work-order form as data: each section pairs its titles and blocks with a rule that
 * says whether it shows. `shownSections` runs such rules against the form and keeps the sections
 * whose result is truthy, in the order written here. Apart from the abnormal checks and the
 * basics, all of them wait until a type is chosen. `satisfies` checks each entry against
 * `FormSection` yet keeps the exact keys, so that another form can pick sections by name.
 */
import {
  isTypeChosen,
  offersCosts,
  offersIssues,
  offersReturns,
  offersTools,
  shownLines,
  showsCustomer,
  showsProject,
  showWorkObjectCard,
  type CreationForm,
} from '@/domain/creation/form'
import AbnormalChecksBlock from './blocks/AbnormalChecksBlock.vue'
import ActivityBlock from './blocks/ActivityBlock.vue'
import AddressBlock from './blocks/AddressBlock.vue'
import AssignmentBlock from './blocks/AssignmentBlock.vue'
import BasicsBlock from './blocks/BasicsBlock.vue'
import ConfiguredBlock from './blocks/ConfiguredBlock.vue'
import ContactBlock from './blocks/ContactBlock.vue'
import CostsBlock from './blocks/CostsBlock.vue'
import CustomerBlock from './blocks/CustomerBlock.vue'
import FailureTimeBlock from './blocks/FailureTimeBlock.vue'
import FaultsBlock from './blocks/FaultsBlock.vue'
import FilesBlock from './blocks/FilesBlock.vue'
import MaterialsBlock from './blocks/MaterialsBlock.vue'
import ObjectBlock from './blocks/ObjectBlock.vue'
import OverrunBlock from './blocks/OverrunBlock.vue'
import PlanBlock from './blocks/PlanBlock.vue'
import PriorityBlock from './blocks/PriorityBlock.vue'
import ProjectBlock from './blocks/ProjectBlock.vue'
import ScanLinks from './blocks/ScanLinks.vue'
import ShutdownBlock from './blocks/ShutdownBlock.vue'
import ToolsBlock from './blocks/ToolsBlock.vue'
import WarrantyBlock from './blocks/WarrantyBlock.vue'
import type { FormSection } from './sections'

/**
 * Only the truthiness of the result counts, so a rule may return a length, an id or a timestamp; 0
 * and an empty string hide the section.
 */
type Rule = (form: CreationForm) => unknown

/**
 * The type is tested first, and `rule` does not run before there is one.
 */
const withType = (rule: Rule) => (form: CreationForm) => isTypeChosen(form) && rule(form)
/**
 * Lines that are there keep their section in sight even when the form no longer offers to add any.
 * With `offersCosts` false, two lines in `WoCostList` show the costs and none hides them.
 */
const withLines = (offers: Rule, ...lists: (keyof ReturnType<typeof shownLines>)[]) =>
  withType((form) => offers(form) || lists.some((list) => shownLines(form)[list].length))

/**
 * Shared by the sections from `plan` to `overrun`, which therefore form one panel in the wide
 * layout. A section with another panel placed between them would split it.
 */
const planPanel = '工作计划'

/** The sections of a work order, from top to bottom. Other forms take those that they share. */
export const orderSections = {
  abnormalChecks: {
    title: 'LBL_CHECKLIST_ABNORMAL',
    panel: 'LBL_TYPE_SINGLE',
    // Not wrapped in `withType`, so the list shows before a type is chosen; an empty one gives 0
    // and hides the card.
    when: (form) => form.abnormalCheckList.length,
    blocks: [AbnormalChecksBlock],
  },
  basics: {
    title: '基本信息',
    panel: 'LBL_TYPE_SINGLE',
    // Needs no type either: a list of sites or a site given in the parameters is enough.
    when: (form) => form.siteList.length || form.params.siteId,
    blocks: [BasicsBlock],
  },
  contact: {
    title: '申请方联系信息',
    panel: '联系方式',
    when: withType(showsCustomer),
    anchors: ['contacts', 'contactMobile'],
    blocks: [ContactBlock],
  },
  project: {
    title: '所属项目',
    panel: 'LBL_PROJECT_INFOR',
    when: withType(showsProject),
    anchors: ['project', 'projectTask'],
    blocks: [ProjectBlock],
  },
  object: {
    title: 'LBL_REFERENCE_OBJ',
    panel: 'LBL_REFERENCE_OBJ',
    when: withType(showWorkObjectCard),
    anchors: ['customer', 'location', 'asset'],
    links: ScanLinks,
    blocks: [CustomerBlock, ObjectBlock, ActivityBlock, AddressBlock],
    wideBlocks: [CustomerBlock, ObjectBlock, AddressBlock, ActivityBlock],
  },
  description: {
    title: '描述信息',
    panel: 'LBL_DESCRIPTION_PANEL',
    when: isTypeChosen,
    blocks: [WarrantyBlock, FailureTimeBlock, FaultsBlock, ConfiguredBlock, FilesBlock],
  },
  plan: {
    title: '工作安排',
    panel: planPanel,
    when: isTypeChosen,
    blocks: [PriorityBlock, PlanBlock, ShutdownBlock, AssignmentBlock],
  },
  materials: {
    title: '物料',
    panel: planPanel,
    when: withLines((form) => offersIssues(form) || offersReturns(form), 'materialsDemand', 'materialsReturn'),
    blocks: [MaterialsBlock],
  },
  costs: {
    title: '费用记录',
    panel: planPanel,
    when: withLines(offersCosts, 'WoCostList'),
    blocks: [CostsBlock],
  },
  tools: {
    title: '工器具',
    panel: planPanel,
    when: withLines(offersTools, 'woToolEntryDTOList'),
    blocks: [ToolsBlock],
  },
  overrun: {
    title: '故障报备',
    panel: planPanel,
    required: true,
    when: withType((form) => form.overTimeReportTimeStamp),
    blocks: [OverrunBlock],
  },
} satisfies Record<string, FormSection>
