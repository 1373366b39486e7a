/*
 * Holds the fixed statuses of tasks, requests and alerts with their Chinese and English labels,
 * and derives a union type from the keys of each table. Tables and types cannot drift apart this
 * way: a key added to a table is at once a legal status. The list of ended statuses is typed by
 * the task table, so a misspelt entry does not compile.
 */
import { words, type Words } from './values'

/**
 * `satisfies` checks the labels yet keeps the literal keys; a `Record<string, Words>` annotation
 * would widen `TaskStatus` to plain `string`.
 */
export const taskStatuses = {
  DRAFT: words('拟定', 'Draft'),
  SUBMITTED: words('待审核', 'Submitted'),
  APPROVED: words('待处理', 'Approved'),
  WSCH: words('等待计划安排', 'Waiting for schedule'),
  DEPART: words('已出发', 'Departed'),
  INPRG: words('处理中', 'In progress'),
  PAUSE: words('暂停作业', 'Paused'),
  WPCOND: words('等待作业条件', 'Waiting for conditions'),
  WRD: words('需改派', 'To be reassigned'),
  PRECANCEL: words('申请取消', 'Cancellation asked'),
  CANCEL: words('取消', 'Cancelled'),
  COMPLETED: words('工作完成', 'Completed'),
  PRECLOSED: words('等待关闭', 'Waiting to be closed'),
  CLOSED: words('已结束', 'Closed'),
  UNABLE: words('无法执行', 'Not feasible'),
  REJECTED: words('已拒绝', 'Rejected'),
  REWORK: words('需返工', 'Rework'),
  RETAINING: words('申请保留观察', 'Observation asked'),
  RETAINED: words('持续观察中', 'Under observation'),
} satisfies Record<string, Words>

export type TaskStatus = keyof typeof taskStatuses

/**
 * A request is `CANCELED` where a task is `CANCEL`, so a status cannot be carried over by its key.
 */
export const requestStatuses = {
  DRAFT: words('拟定', 'Draft'),
  SUBMITTED: words('已提交', 'Submitted'),
  APPROVED: words('待处理', 'Approved'),
  ACCEPTED: words('已受理', 'Accepted'),
  REJECTED: words('已拒绝', 'Rejected'),
  CANCELED: words('取消', 'Cancelled'),
  COMPLETED: words('完成，待报告', 'Completed'),
  CLOSED: words('关闭', 'Closed'),
} satisfies Record<string, Words>

export type RequestStatus = keyof typeof requestStatuses

export const alertStatuses = {
  PENDING: words('待处理', 'Pending'),
  SR: words('已转服务申请', 'Request created'),
  WO: words('已转工作单', 'Work order created'),
  CLOSED: words('已关闭', 'Closed'),
} satisfies Record<string, Words>

export type AlertStatus = keyof typeof alertStatuses

/** Nothing more is done on a task in one of these. */
export const endedStatuses: TaskStatus[] = [
  'COMPLETED',
  'PRECLOSED',
  'CLOSED',
  'CANCEL',
  'UNABLE',
  'REJECTED',
  'RETAINED',
]
