/*
 * Brings rows whose members differ from list to list into the one shape that a task line takes.
 * taskLine and orderLine are the bases for tasks and work orders: variants spread their result
 * first and then override single members, so a member written before the spread would be lost.
 * Lists whose members are named otherwise are written out in full. Nothing is kept between calls,
 * and labels are looked up while a row is converted.
 */
import { t } from '@/core/labels'
import { restingStatuses } from '@/domain/tasks/resting-statuses'
import type { AssetAlertRow, SrRow, TaskRow, WoRow } from '@/services/home/home'
import type { ListedSrRow, ListedWoRow, PlannedTaskRow, WoopListRow } from '@/services/lists/work'
import type { TaskLineProps } from './TovaTaskLine.vue'

/** How the rows of the server's lists read on a task line. */

type Tags = { specialStatus?: readonly string[] }

/** The line shows the state in the app's language; it asks for the Chinese text only to know that there is one. */
const stateText = (state: Record<string, string> | null | undefined) => state?.zh_CN

/** Some rows name the icon of their type where others name the asset's glyph. */
const assetGlyph = (icon: string | null | undefined) => (icon?.startsWith('icon-') ? icon : undefined)

/**
 * The location is the first text that is not empty: with '' as main display and 'Hall 2' as
 * auxiliary one, the line gets 'Hall 2'. The operator ?? would stop at the empty string.
 */
const placeOf = (
  row: Pick<TaskRow, 'assetDisplayName' | 'icon' | 'locationMainDisplay' | 'locationAuxDisplay' | 'locationName'>,
) => ({
  account: row.assetDisplayName,
  accountIcon: assetGlyph(row.icon),
  location: row.locationMainDisplay || row.locationAuxDisplay || row.locationName,
})

/**
 * Where multiwoopFlag is set, the number of the order alone would not tell its tasks apart: WO-7
 * with task 20 becomes WO-7-20. A missing, empty or zero woId makes isWO false.
 */
export const taskLine = (row: TaskRow & Tags): TaskLineProps => ({
  ...placeOf(row),
  iconColor: row.priorityBgColor,
  date: row.woopSchedualedStart,
  iconType: row.workordertypesIconType,
  icon: row.workordertypesIcon,
  name: row.woopName,
  number: row.multiwoopFlag ? `${row.woNumber}-${row.woopNumber}` : row.woNumber,
  specialStatus: row.specialStatus,
  status: stateText(row.woopStatusText),
  statusClass: row.woopStatus,
  projectName: row.projectName,
  projectTaskName: row.projectTastName,
  actTypeName: row.actTypeName,
  isWO: !!row.woId,
})

/** A task's row that stands for the whole work order. */
export const taskOrderLine = (row: TaskRow & Tags): TaskLineProps => ({
  ...taskLine(row),
  date: row.woSchedualedStart,
  name: row.woName,
  number: row.woNumber,
  status: stateText(row.woStatusText),
  statusClass: row.woStatus,
})

/** An assembly work order has no date: it is always due. */
export const assemblyLine = (row: TaskRow): TaskLineProps => ({
  ...taskOrderLine(row),
  date: undefined,
  datePlaceholder: t('LBL_ASAP'),
  specialStatus: [],
})

/**
 * Sets no project, activity type or placeholder for the date, so those stay undefined on the line
 * and on what listedOrderLine builds from it.
 */
export const orderLine = (row: WoRow & Tags): TaskLineProps => ({
  ...placeOf(row),
  iconColor: row.priorityColor,
  date: row.schedualedStart,
  iconType: row.iconType,
  icon: row.icon,
  name: row.name,
  number: row.woNumber,
  specialStatus: row.specialStatus,
  status: stateText(row.statusName),
  statusClass: row.statusCode,
  isWO: !!row.woId,
})

/**
 * The place is written out because these members carry the prefix sr, which placeOf does not read.
 * isWO stays unset here, unlike in listedRequestLine.
 */
export const requestLine = (row: SrRow): TaskLineProps => ({
  iconColor: row.srPriorityColor,
  date: row.srReportTime,
  iconType: row.srTypeIconType,
  icon: row.srTypeIcon,
  name: row.srName,
  number: row.srNumber,
  status: stateText(row.srStatusName),
  statusClass: row.srStatusCode,
  account: row.srAssetDisplayName,
  accountIcon: assetGlyph(row.icon),
  location: row.srLocationMainDisplay || row.srLocationAuxDisplay,
})

/**
 * The asset's glyph is in assetIcon here, so it has to replace icon after the row is spread, or
 * placeOf would read the wrong member. The icon and its type fall back together: without
 * alertTypeIcon the type becomes '', whatever alertTypeIconType says. Status and tags stay unset.
 */
export const alertLine = (row: AssetAlertRow): TaskLineProps => ({
  ...placeOf({ ...row, icon: row.assetIcon }),
  iconColor: row.alertTypeGbColor,
  date: row.eventTime,
  iconType: row.alertTypeIcon ? row.alertTypeIconType : '',
  icon: row.alertTypeIcon || 'alert-octagram',
  name: row.name,
  number: row.number,
})

/**
 * Gives the label only for the exact schedule 'ASAP' and a status that is not at rest. A missing
 * status is looked up as an empty string; in the other cases the line gets no placeholder.
 */
const asSoonAsPossible = (status: string | null | undefined, schedule: string | null | undefined) =>
  schedule === 'ASAP' && !restingStatuses.includes(status ?? '') ? t('LBL_ASAP') : undefined

/**
 * The date, number, state and place remain those of taskLine; the colour and icon are read from
 * the members that begin with wo.
 */
export const plannedTaskLine = (row: PlannedTaskRow & Tags): TaskLineProps => ({
  ...taskLine(row),
  iconColor: row.woPriorityBgColor,
  iconType: row.woTypeIconType,
  icon: row.woTypeIcon,
  datePlaceholder: asSoonAsPossible(row.woopStatus, row.skdStatus),
})

/** One of the user's own tasks: it shows when it is to begin, or when it has ended. */
export const ownTaskLine = (row: WoopListRow & Tags): TaskLineProps => ({
  iconColor: row.woPriorityColor,
  date: restingStatuses.includes(row.woopStatusCode ?? '') ? row.woopActualFinish : row.woopSchedualedStart,
  datePlaceholder: asSoonAsPossible(row.woopStatusCode, row.skdStatusCode),
  iconType: row.woTypeIconType,
  icon: row.woTypeIcon,
  name: row.woopName,
  number: row.multiwoopFlag ? `${row.woNumber}-${row.woopNumber}` : row.woNumber,
  specialStatus: row.specialStatus,
  status: stateText(row.woopStatusName),
  statusClass: row.woopStatusCode,
  account: row.woopAssetDisplayName,
  accountIcon: assetGlyph(row.icon),
  location: row.woopLocationMainDisplay || row.woopLocationAuxDisplay,
  projectName: row.projectName,
  projectTaskName: row.projectTastName,
  isWO: !!row.woId,
})

/**
 * An override wins even when it is empty: a row without locationName shows no location, whatever
 * orderLine found in the display members. The glyph beside the account still comes from orderLine.
 */
export const listedOrderLine = (row: ListedWoRow): TaskLineProps => ({
  ...orderLine(row),
  account: row.assetName,
  location: row.locationName,
})

/**
 * Cannot build on requestLine, since the members differ in small ways: srtypeIcon here, srTypeIcon
 * there.
 */
export const listedRequestLine = (row: ListedSrRow): TaskLineProps => ({
  iconColor: row.srPriorityBgColor,
  date: row.reportTime,
  iconType: row.srtypeIconType,
  icon: row.srtypeIcon,
  name: row.srName,
  number: row.srNumber,
  status: stateText(row.srStatusText),
  statusClass: row.srStatus,
  account: row.assetDisplayName,
  accountIcon: assetGlyph(row.icon),
  location: row.srLocationMainDisplay || row.srLocationAuxDisplay,
  isWO: !!row.woId,
})
