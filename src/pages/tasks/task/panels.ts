import type { Component } from 'vue'
import CheckTab from '@/components/checks/panel/CheckTab.vue'
import CostTab from '@/components/on-site/panels/CostTab.vue'
import LaboursTab from '@/components/on-site/panels/LaboursTab.vue'
import MaterialTab from '@/components/on-site/panels/MaterialTab.vue'
import OperatingConditionTab from '@/components/on-site/panels/OperatingConditionTab.vue'
import ToolTab from '@/components/on-site/panels/ToolTab.vue'
import WoopStep from '@/components/on-site/panels/WoopStep.vue'

/** The panels of a task by their tabs. Each asks `useTaskSession()`. */
export const panels: Record<string, Component> = {
  LaborTab: LaboursTab,
  OperatingConditionTab,
  WoopStepTab: WoopStep,
  MaterialTab,
  ChecklistTab: CheckTab,
  ExpenseTab: CostTab,
  ToolTab,
}
