import { http } from '@/core/http'
import { saves } from '@/core/saves'
import type { CollectionTemplate } from '@/domain/faults/collection'
import type { FaultRecord } from '@/domain/faults/fault-line'
import type { FailureSet, FailureSetRow } from '@/domain/faults/levels'
import type { Text } from '@/domain/texts'

const area = '/kapi/app/tova_maint_pf'

/** What has failed: an asset, or a location where there is none. */
export interface FaultObject {
  siteIds: string
  assetId: string | null
  locationId: string | null
}

export const getFailureSetRelation = (object: Partial<Record<keyof FaultObject, Text>>) =>
  http.get<FailureSet[] | null>(`${area}/getFailureSetRelation`, object)

export const getFailureCollectTree = ({ siteIds, assetId, locationId }: FaultObject) =>
  http.get<CollectionTemplate[] | null>(`${area}/getFailureCollectTree`, {
    locationId,
    assetsId: assetId,
    siteId: siteIds,
  })

/** The rows under an entry of a set's tree, or its roots. */
export const getFailureSetTree = (
  { assetId, locationId }: FaultObject,
  failureSetId: string,
  parentFailureSetId?: string,
) =>
  http.get<FailureSetRow[] | null>(`${area}/getFailureSetTree`, {
    locationId,
    assetId,
    failureSetId,
    parentFailureSetId,
  })

export const saveWoMal = (fault: FaultRecord) => saves.post(`${area}/PostWoFailuresSave`, fault)

export const saveSrMal = (fault: FaultRecord) => saves.post(`${area}/srFailuresSave`, fault)

export const deleteLineByLineId = (line: { entryName: string; formName: string; lineId?: string }) =>
  saves.set(`${area}/deleteLineByLineId`, line)

export const deleteWoMal = (lineId?: string) =>
  deleteLineByLineId({ entryName: 'tova_wo_failures', formName: 'tova_workorders', lineId })

export const deleteSrMal = (id?: string) =>
  saves.set('/kapi/app/tova_assets/deleteById', { formName: 'tova_sr_failures', id })
