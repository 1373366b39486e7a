import type { Component } from 'vue'

/** The panels of a task by their tabs. They take no properties: each asks `useTaskSession()`. */
export const panels: Record<string, Component | undefined> = {
  LaborTab: undefined,

  OperatingConditionTab: undefined,

  WoopStepTab: undefined,

  MaterialTab: undefined,

  ChecklistTab: undefined,

  ExpenseTab: undefined,

  ToolTab: undefined,
}
