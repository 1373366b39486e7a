import type { PagedData } from '@/core/envelope'
import { http } from '@/core/http'
import { saves } from '@/core/saves'
import type { AssemblyItemInfo, BomInstallNode, SerialRow } from '@/domain/assembly/install'
import type { AssemblyOrder } from '@/domain/assembly/order'
import type { Text } from '@/domain/texts'
import { getAssetBomDetailOne } from '../materials/bom'
import { taskDetailService } from '../tasks/task-detail'

const area = '/kapi/app/tova_maint_pf'

export const materialListUrl = `${area}/GetMaterialInfoLikeApi`
export const serialListUrl = `${area}/GetSnListByMaterialInfoLikeApi`

export interface AssemblyWoRow {
  woId: string
  woName?: Text
  woNumber?: Text
  status?: Text
  statusName?: Record<string, string> | null
  priorityBgColor?: Text
  modifyTime?: Text
  iconType?: Text
  icon?: Text
  assetDisplayName?: Text
  locationName?: Text
}

export interface MaterialListRow {
  materialId: string
  materialName?: Text
  materialNumber?: Text
  uomName?: Text
  modal?: Text
}

export interface Removal {
  woId: string
  woopId?: Text
  bomlineId: string
  workcenterId?: string
  workcenterPeopleId?: string
}

/** These operations may answer with neither a success nor a failure; their callers then say so themselves. */
export const succeeded = ({ success }: { success?: unknown }) => String(success) === 'true'

export const assembleWoService = {
  getGoingAssembleWorkPage: (body: object) =>
    http.post<PagedData<AssemblyWoRow> | null>(`${area}/getGoingAssembleWorkPage`, body),
  getWoDetail: taskDetailService.getWoDetail<AssemblyOrder>,
  createAssembleWo: (body: object) => saves.post<{ woId: string } | null>(`${area}/PutAssemblyWorkOrderApi`, body),
  /** What a code names; nothing where it names nothing. */
  getMaterialInfoApi: (keyword: string) =>
    http.post<AssemblyItemInfo | null>(`${area}/GetMaterialInfoApi`, { keyword }),
  /** The asset's whole tree, or the nodes that a material or a part fits. */
  getBomLineNode: (query: { assetId: string; itemId?: Text; partId?: Text }) =>
    http.get<BomInstallNode[] | null>(`${area}/GetAssemblyWoInstallNodeApi`, { ...query, showType: '0' }),
  /** Answers "true", or why the node cannot take the install. */
  getBOMIsInstallCompletelyApi: (bomId: Text | undefined, entryId: string, assetId?: Text) =>
    http.get<string>('/kapi/app/tova_base_data/GetBOMIsInstallCompletelyApi', { bomId, entryId, assetId }),
  putMaterialWoop: (body: object) => saves.post(`${area}/PutAssemblyWorkOrderOpApi`, body),
  /** Ends the order. */
  updateAssetBomTypeApi: (woId: string) => saves.post(`${area}/UpdateAssetBomTypeOApi`, { woId }),
  postWoDeleteApi: (woId: string) => saves.set(`${area}/postWoDeleteApi`, { woId }),
  getAssetBomDetailOne,
  deleteNode: (removal: Removal) => saves.post(`${area}/UpdateBomLineInfoApi`, removal),
  getSerialNumber: (materialId: string) => http.get<PagedData<SerialRow> | null>(serialListUrl, { materialId }),
}
