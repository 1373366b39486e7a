/*
 * Finds out what a scanned or typed code stands for, and lists materials and serial numbers by
 * search. `named` does the resolving and is shared with creating and installing in the assembly
 * operations, which take the outcome as asset, material or neither. The lookup operation turns
 * that outcome into a row marked ITEM or ASSET, or null. Nothing here changes data.
 */
import type { Data } from '../../data'
import type { Material } from '../../data/materials/materials'
import type { Asset } from '../../data/objects/places'
import { Refusal } from '../../envelope'
import { get, post } from '../../operation'
import { holds, pageOf } from '../lists'
import { unitOf, type Reader } from '../materials/rows'

const area = 'tova_maint_pf'

export interface Naming {
  keyword: string
  materialId: string
  needCreateSn: string
}

/** What a request names: a serial number, a material by its id or number, or an asset by one of its codes. */
export const named = (
  data: Data,
  { keyword, materialId, needCreateSn }: Partial<Naming>,
): { asset?: Asset; material?: Material; serial?: string } => {
  // `needCreateSn` is a number to be made, so it must be unused. This comes first, before anything
  // is resolved.
  if (needCreateSn && data.serials.some(({ number }) => number === needCreateSn))
    throw new Refusal('序列号已存在', 'This serial number exists already')
  const unit = data.serials.find(({ number }) => number === keyword)
  // A `materialId` sent goes before the material of the scanned unit. The keyword may also be a
  // material number, and the first material in the list that meets either condition is taken.
  const material = data.materials.find(
    ({ id, number }) => id === (materialId ?? unit?.materialId) || number === keyword,
  )
  // The new number goes before the scanned one. If the keyword was a material number and no new
  // number was sent, the serial stays undefined.
  if (material) return { material, serial: needCreateSn ?? unit?.number }
  // Assets come last: a keyword that fits both a material and an asset gives the material. `asset`
  // is undefined if nothing fits, and callers must handle that.
  return { asset: data.assets.find(({ number, nameplate }) => keyword === number || keyword === nameplate) }
}

const materialRow = (reader: Reader, material: Material) => ({
  id: material.id,
  materialId: material.id,
  itemId: material.id,
  materialName: material.name[reader.user.language],
  materialNumber: material.number,
  modal: material.model,
  uomName: unitOf(reader, material.unitId).uomName,
})

/** Materials, serial numbers and parts, by search and by code. */
export const operations = [
  get(area, 'GetMaterialInfoLikeApi', ['keyword', 'page', 'pageSize'], (call) => {
    const { keyword, page, pageSize: size } = call.sent
    // The rows are built before the filter, so the search compares names in the caller's language.
    const rows = call.data.materials.map((material) => materialRow(call, material))
    return pageOf(
      rows.filter((row) => holds(row.materialName, keyword) || holds(row.materialNumber, keyword)),
      { page, size },
    )
  }),

  get(
    area,
    'GetSnListByMaterialInfoLikeApi',
    ['materialId', 'keyword', 'page', 'pageSize'],
    ({ data, sent: { materialId, keyword, page, pageSize: size } }) =>
      pageOf(
        data.serials
          .filter((unit) => (!materialId || unit.materialId === materialId) && holds(unit.number, keyword))
          .map(({ id, number }) => ({ id, sn: number })),
        { page, size },
      ),
  ),

  post<Naming>(area, 'GetMaterialInfoApi', (call) => {
    const { asset, material, serial = '' } = named(call.data, call.sent)
    if (material) return { type: 'ITEM', ...materialRow(call, material), serialNumber: serial }
    // An unknown code is an ordinary answer with an empty payload, not a refusal.
    if (!asset) return null
    const { id: assetId, name, number: assetNumber, nameplate } = asset
    return { type: 'ASSET', assetId, assetName: name[call.user.language], assetNumber, nameplate }
  }),
]
