import { commonApi } from '@/core/base-data'
import { http } from '@/core/http'
import { saves } from '@/core/saves'
import type { ToolLine, WorkCenterResource, WoToolEntry } from '@/domain/on-site/tools'
import type { TaskIds } from './task-ids'

const area = '/kapi/app/tova_maint_pf'

export const getToolList = ({ woId, woopId }: TaskIds) =>
  http.get<{ woToolEntryDTOList?: ToolLine[] | null } | null>(`${area}/getWoToolEntry`, { id: woId, woopId })

export const getToolTypes = () => commonApi.getDownListDefault('tova_workorders', 'tova_toolentry', 'tool_type')

/** All at once; without `unlimited` only those of the user's work centres. */
export const getWorkCenterResourcePage = (keywords: string, unlimited: boolean) =>
  http.get<WorkCenterResource[] | null>('/kapi/app/tova_base_data/getWorkCenterResourcePage', {
    keywords,
    unlimited: String(unlimited),
  })

export const saveWoToolEntryOneLine = ({ woId, woopId }: TaskIds, lines: readonly WoToolEntry[]) =>
  saves.post(`${area}/saveWoToolEntryOneLine`, {
    id: woId,
    woToolEntryDTOList: lines.map((line) => ({ ...line, woId, woopId })),
  })

export const deleteToolLine = (woId: string, toolsId: string) =>
  saves.set(`${area}/DeleteWoTabLineInfo`, { toolsId, woId })
