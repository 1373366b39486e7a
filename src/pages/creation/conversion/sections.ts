/*
 * Builds the ordered list of form sections for turning a request into an order, mostly by taking
 * the shared order sections and overriding their titles, conditions or blocks. Conditions are
 * functions of the form, so they follow the chosen type and its switches, whereas `wide` is
 * settled once, when the list is built. It decides the order of shutdown and plan, some labels and
 * a length limit.
 */
import ActivityBlock from '@/components/creation/blocks/ActivityBlock.vue'
import AddressBlock from '@/components/creation/blocks/AddressBlock.vue'
import AssignmentBlock from '@/components/creation/blocks/AssignmentBlock.vue'
import BasicsBlock from '@/components/creation/blocks/BasicsBlock.vue'
import ConfiguredBlock from '@/components/creation/blocks/ConfiguredBlock.vue'
import CostsBlock from '@/components/creation/blocks/CostsBlock.vue'
import CustomerBlock from '@/components/creation/blocks/CustomerBlock.vue'
import FaultsBlock from '@/components/creation/blocks/FaultsBlock.vue'
import FilesBlock from '@/components/creation/blocks/FilesBlock.vue'
import MaterialsBlock from '@/components/creation/blocks/MaterialsBlock.vue'
import ObjectBlock from '@/components/creation/blocks/ObjectBlock.vue'
import PlanBlock from '@/components/creation/blocks/PlanBlock.vue'
import PriorityBlock from '@/components/creation/blocks/PriorityBlock.vue'
import ShutdownBlock from '@/components/creation/blocks/ShutdownBlock.vue'
import ToolsBlock from '@/components/creation/blocks/ToolsBlock.vue'
import WarrantyBlock from '@/components/creation/blocks/WarrantyBlock.vue'
import { orderSections } from '@/components/creation/order-sections'
import { withProps, type FormSection } from '@/components/creation/sections'
import { showsCustomer, showsFaults, showsProject, type CreationForm } from '@/domain/creation/form'
import { shows } from '@/domain/creation/switches'
import RequestBlock from './RequestBlock.vue'

/**
 * An empty, zero or missing type id counts as no type. The sections for the reference object, the
 * description and the plan all wait for it.
 */
const hasType = ({ params }: CreationForm) => !!params.typeId

/**
 * One visible line is enough for the whole section: with the customer, location and asset switched
 * off, a shown address still brings it up, and so do faults when all four switches are off.
 */
const hasObject = (form: CreationForm) => {
  const { customerConfig, requiredLocation, requiredAsset, addressConfig } = form.switches
  const lines = [customerConfig, requiredLocation, requiredAsset, addressConfig]
  return lines.some(shows) || showsFaults(form)
}

/** No stray tap replaces the start that the request has told. */
const hasOwnStart = ({ shutdown, entry }: CreationForm) =>
  !shutdown.downtimeStart || shutdown.downtimeStart !== entry.shutdown?.downtimeStart

/**
 * Where these are spread below, the keys written after the spread win, and whatever isn't
 * overridden, such as a condition, stays as the shared section has it. An override placed before
 * the spread could be lost. The last one, `overrun`, is used unchanged.
 */
const { contact, project, description, plan, materials, costs, tools, overrun } = orderSections
/**
 * The project and reference object sections both take their panel text from here, so a change
 * reaches the two together.
 */
const work = '工作内容'

/** The sections of a conversion, from top to bottom. */
export const conversionSections = (wide: boolean): FormSection[] => [
  { title: 'LBL_SR', panel: 'LBL_SR', blocks: [RequestBlock] },
  {
    title: '',
    panel: 'LBL_TYPE_SINGLE',
    // The count serves as the condition: an empty list gives 0, which counts as false, and one
    // type is enough for the section.
    when: ({ typeList }) => typeList.length,
    blocks: [
      withProps(BasicsBlock, { typeQuestion: '已有数据可能会重置' }),
      withProps(ActivityBlock, { asHint: true }),
    ],
  },
  { ...contact, title: 'LBL_CONTACT_INFORMATION', when: showsCustomer },
  { ...project, title: 'LBL_PROJECT_INFOR', panel: work, when: showsProject },
  {
    title: 'LBL_REFERENCE_OBJ',
    panel: work,
    anchors: ['customer', 'location', 'asset'],
    // Both are needed: the switches alone don't bring the section up while no type has been
    // chosen.
    when: (form) => hasType(form) && hasObject(form),
    blocks: [
      CustomerBlock,
      ObjectBlock,
      withProps(FaultsBlock, { asksBeforeDelete: true }),
      withProps(AddressBlock, {
        changeLabel: 'LBL_ADDRESS_CHANGE',
        titled: true,
        ...(!wide && { regionLabel: '区域', streetLabel: '地址' }),
      }),
    ],
  },
  {
    ...description,
    title: 'LBL_DESCRIPTION_PANEL',
    when: hasType,
    blocks: [
      WarrantyBlock,
      withProps(ConfiguredBlock, { maxlength: wide ? undefined : 50 }),
      withProps(FilesBlock, { sourceFilesByClass: true }),
    ],
  },
  {
    ...plan,
    when: hasType,
    blocks: [
      PriorityBlock,
      ...(wide
        ? [withProps(ShutdownBlock, { offersNow: () => false }), PlanBlock]
        : [PlanBlock, withProps(ShutdownBlock, { offersNow: hasOwnStart, offersPlanned: true })]),
      withProps(AssignmentBlock, { noPerson: wide ? '待定' : '具体人员待定', personFirst: wide }),
    ],
  },
  { ...materials, title: '', blocks: [withProps(MaterialsBlock, { briefLines: true, titled: true })] },
  { ...costs, title: '', blocks: [withProps(CostsBlock, { titled: true })] },
  { ...tools, title: '', blocks: [withProps(ToolsBlock, { titled: true })] },
  overrun,
]
