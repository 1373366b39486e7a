import { commonApi } from '@/core/base-data'
import { equals } from '@/core/filter'
import { http } from '@/core/http'
import { saves } from '@/core/saves'
import type { SchemePriceList, SolutionDetail } from '@/domain/solutions/scheme'
import { createService } from '../creation/create-service'

const area = '/kapi/app/tova_maint_pf'

/** What the form of a solution picks from. */
export const schemeUrls = {
  workOrders: `${area}/getWoList`,
  priceLists: `${area}/getPriceList`,
  units: `${area}/getMeasureUnitPage`,
}

export const maintSchemeService = {
  getWoSolutionList: (params: { id: string }) => http.get<SolutionDetail[] | null>(`${area}/getWoSolutionList`, params),
  saveWoSolutionInfo: (body: { id: string; status: string }) => saves.post(`${area}/saveWoSolutionInfo`, body),
  getPriceList: () => http.get<SchemePriceList[] | null>(schemeUrls.priceLists),
  getCostTypeList: () =>
    commonApi.getCommonDataList<{ id: string; name: string }>({
      formId: 'tova_wo_costtype',
      needRes: 'id,number,name',
    }),
  createMaintScheme: createService.saveWoSolution,
}

const unit = ['id', 'name', 'precision', 'precisionaccount'].map((field) => `tova_wo_cost_type.tova_dft_uom.${field}`)

/** The types of line that can be bought: materials, or services with their cost types. */
export const getLineTypes = (catalogue: 'MATERIAL' | 'SERVICE') => {
  const own = catalogue === 'SERVICE' ? ['tova_wo_cost_type.id', ...unit] : []
  return commonApi.getAllCommonData({
    formId: 'tova_rcv_line_type',
    select: ['id,name,number,tova_wo_catelog', ...own, 'tova_selection_from,tova_selection_required'].join(),
    filter: equals('tova_wo_catelog', catalogue),
  })
}
