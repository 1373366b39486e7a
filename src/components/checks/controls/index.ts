import type { Component } from 'vue'
import type { CheckTreeNode } from '@/domain/checks/items'
import ChoiceControl from './ChoiceControl.vue'
import FetchedControl from './FetchedControl.vue'
import TypedControl from './TypedControl.vue'
import VerdictControl from './VerdictControl.vue'

const controls: Record<string, Component | undefined> = {
  'Y/N': VerdictControl,
  SINGLE: ChoiceControl,
  MUTI: ChoiceControl,
  TEXT: TypedControl,
  NUM: TypedControl,
  METER: TypedControl,
  DATE: FetchedControl,
}

/** Without devices a text that would be scanned or located is typed. */
export const controlOf = ({ valueType, assistInput }: CheckTreeNode, withDevices: boolean) =>
  withDevices && valueType === 'TEXT' && (assistInput === 'SCAN' || assistInput === 'LOC')
    ? FetchedControl
    : controls[valueType]
