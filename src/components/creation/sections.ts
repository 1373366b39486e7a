import { h, type Component } from 'vue'
import type { CreationForm } from '@/domain/creation/form'

/** A titled run of blocks. Titles are label keys or the words themselves. */
export interface FormSection {
  /** Of its card on the phone; empty where its blocks bear their own. */
  title: string
  /** Of its panel in the wide layout, where sections that follow each other under one title share a panel. */
  panel: string
  required?: boolean
  when?: (form: CreationForm, wide: boolean) => unknown
  /** The fields whose gaps bring the whole card into view. */
  anchors?: readonly string[]
  /** Stands beside the title on the phone. */
  links?: Component
  blocks: readonly Component[]
  /** Where the wide layout has them in another order. */
  wideBlocks?: readonly Component[]
}

/** A block as one form sets it up. */
export const withProps =
  <Block extends new () => { $props: object }>(block: Block, props: InstanceType<Block>['$props']): Component =>
  () =>
    h(block as Component, props)

/** Its key is its place among all sections, which stays while others come and go. */
export type ShownSection = FormSection & { key: number }

export const shownSections = (sections: readonly FormSection[], form: CreationForm, wide: boolean): ShownSection[] =>
  sections.map((section, key) => ({ ...section, key })).filter(({ when }) => !when || when(form, wide))
