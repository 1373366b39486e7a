/*
 * Lays out the form for a service request as an ordered list of sections, each with its blocks and
 * a `when` that decides from the form whether it shows. The first section can show before a type
 * is chosen; the others wait for `isTypeChosen`. `wide` is fixed when the list is built, so a
 * change of layout needs a new call.
 */
import AddressBlock from '@/components/creation/blocks/AddressBlock.vue'
import BasicsBlock from '@/components/creation/blocks/BasicsBlock.vue'
import ConfiguredBlock from '@/components/creation/blocks/ConfiguredBlock.vue'
import ContactBlock from '@/components/creation/blocks/ContactBlock.vue'
import CustomerBlock from '@/components/creation/blocks/CustomerBlock.vue'
import FailureTimeBlock from '@/components/creation/blocks/FailureTimeBlock.vue'
import FaultsBlock from '@/components/creation/blocks/FaultsBlock.vue'
import FilesBlock from '@/components/creation/blocks/FilesBlock.vue'
import ObjectBlock from '@/components/creation/blocks/ObjectBlock.vue'
import PriorityBlock from '@/components/creation/blocks/PriorityBlock.vue'
import ScanLinks from '@/components/creation/blocks/ScanLinks.vue'
import WarrantyBlock from '@/components/creation/blocks/WarrantyBlock.vue'
import { withProps, type FormSection } from '@/components/creation/sections'
import { isTypeChosen, showsFaults, showWorkObjectCard } from '@/domain/creation/form'
import AcceptanceBlock from './AcceptanceBlock.vue'
import AppointmentBlock from './AppointmentBlock.vue'
import ClassesBlock from './ClassesBlock.vue'
import ContactChoice from './ContactChoice.vue'
import DowntimeBlock from './DowntimeBlock.vue'

/** The sections of a service request, from top to bottom. */
export const requestSections = (wide: boolean): FormSection[] => [
  {
    title: '基本信息',
    panel: 'LBL_TYPE_SINGLE',
    // The result may be a count or an id and is meant to be read as truthy or falsy. In the narrow
    // layout, no sites and no `siteId` hide the section.
    when: (form) => wide || form.siteList.length || form.params.siteId,
    blocks: [BasicsBlock, ClassesBlock],
  },
  {
    title: 'LBL_REQUESTER_PANEL',
    panel: 'LBL_REQUESTER_PANEL',
    anchors: ['contacts', 'contactMobile'],
    when: isTypeChosen,
    links: ContactChoice,
    blocks: [withProps(ContactBlock, { alwaysRequired: true, wideHint: '请输入' }), ...(wide ? [ContactChoice] : [])],
  },
  {
    title: 'LBL_REFERENCE_OBJ',
    panel: 'LBL_REFERENCE_OBJ',
    anchors: ['customer', 'location', 'asset'],
    // The narrow layout needs only a type. The wide one also needs the work object card, or an
    // asset together with faults: with `assetId` A1 and `showsFaults` true the section shows even
    // without the card, but without an asset it does not.
    when: (form) =>
      isTypeChosen(form) && (!wide || showWorkObjectCard(form) || (form.params.assetId && showsFaults(form))),
    links: ScanLinks,
    blocks: [CustomerBlock, withProps(ObjectBlock, { keepsCopy: true }), withProps(AddressBlock, { titled: true })],
  },
  {
    title: 'LBL_DESCRIPTION_PANEL',
    panel: 'LBL_DESCRIPTION_PANEL',
    when: isTypeChosen,
    blocks: [
      withProps(WarrantyBlock, { tellsLocked: true }),
      FailureTimeBlock,
      FaultsBlock,
      ConfiguredBlock,
      FilesBlock,
    ],
  },
  {
    title: '工作安排',
    panel: '工作计划',
    when: isTypeChosen,
    blocks: [PriorityBlock, AppointmentBlock, DowntimeBlock, AcceptanceBlock],
  },
]
