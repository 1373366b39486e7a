/*
 * Loads what a material form offers and sends what it saves. The material types come as rows of
 * the general data query, and the id of such a type then leads to its field template. Prices and
 * rework parts are read page by page. All changes go through `saves`, not through `http` directly.
 */
import { commonApi, rowsOf } from '@/core/base-data'
import type { PagedData } from '@/core/envelope'
import { equals } from '@/core/filter'
import { http } from '@/core/http'
import { saves } from '@/core/saves'
import { materialTypeFields, type TypeField, type WoMaterialType } from '@/domain/materials/material-types'
import type { PriceRow, ReworkPart } from '@/domain/materials/picked'
import type { MaterialDemandSaveRequest, ReworkSaveRequest } from '@/domain/materials/save-requests'
import type { Text } from '@/domain/texts'

const area = '/kapi/app/tova_maint_pf'

/** Somebody who may be chosen for the next step of an approval. */
export type FlowParticipant = {
  id: string
  name: string
  number?: Text
  deptName?: Text
  mustFlag?: boolean
}

/**
 * Null is possible at three levels: the reply, `maps` and the `participants` of an entry. A reader
 * has to allow for each.
 */
interface SaveReply {
  flowInfo?: Text
  maps?: { participants?: FlowParticipant[] | null }[] | null
}

/**
 * Both type queries spread this and add their own filter. It asks for one page of at most 999
 * rows, sorted by number.
 */
const types = {
  page: 0,
  size: 999,
  orderBy: 'number ASC',
  formId: 'tova_wo_material_types',
  needRes: materialTypeFields,
}

export const getMaterialTypes = async (baseType: 'INPUT' | 'RETURN') =>
  rowsOf(
    (await commonApi.getCommonDataList<WoMaterialType>({ ...types, filter: equals('tova_base_type', baseType) })).data,
  )

/**
 * Both conditions have to hold, so the id of an INPUT type finds no row and the result is
 * undefined.
 */
export const getReturnType = async (id: string) => {
  const filters = [equals('id', id), equals('tova_base_type', 'RETURN')]
  return rowsOf((await commonApi.getCommonDataList<WoMaterialType>({ ...types, filterType: 'AND', filters })).data)[0]
}

export const getTypeFields = async (woMaterialTypeId: string) => {
  const { data } = await http.get<{ fieldRowDTOList?: TypeField[] | null } | null>(
    '/kapi/app/tova_setup/getInterfaceTempByTypeAndDistrType',
    { distrType: 'tova_wo_material_types', woMaterialTypeId },
  )
  // A null reply and a missing list both become an empty list, so callers can loop without a
  // check.
  return data?.fieldRowDTOList ?? []
}

/**
 * The rows lack `quantity`, which a PriceRow needs; the caller has to add it.
 */
export const getPriceRowListByFilter = (query: object) =>
  http.get<PagedData<Omit<PriceRow, 'quantity'>> | null>(`${area}/getPriceRowListByFilter`, query)

export const getReworkPartSearchPage = (query: {
  warehouseStatus: 'IN' | 'OUT'
  assetId?: Text
  keyword?: string
  page?: number
  size?: number
}) => http.get<PagedData<ReworkPart> | null>(`${area}/GetReworkPartSearchPageApi`, query)

export const postMaterialDemandSave = (request: MaterialDemandSaveRequest) =>
  saves.post<SaveReply | null>('/kapi/app/tova_purchases/postMaterialDemandSave', request)

export const updateBomWoByMaterialOp = (update: object) => saves.post(`${area}/UpdateBomWoByMaterialOpApi`, update)

export const postReworkPartSave = (request: ReworkSaveRequest) => saves.post(`${area}/PostReworkPartSaveApi`, request)

/**
 * The request has the same type as in postReworkPartSave; only the operation tells the two apart.
 */
export const postReworkPartReturn = (request: ReworkSaveRequest) => saves.post(`${area}/postReworkPartReturn`, request)
