import { commonApi, rowsOf } from '@/core/base-data'
import { equals } from '@/core/filter'
import type { Region } from '@/domain/customers/address'

const allRows = async (query: { formId: string; needRes: string; filter?: string }) =>
  rowsOf((await commonApi.getCommonDataList<Region>({ ...query, page: -2 })).data)

const divisions = (level: number, within: string) =>
  allRows({
    formId: 'bd_admindivision',
    needRes: 'id,name,number,parent.id,parent.name,basedatafield.level,iscity',
    filter: `basedatafield.level EQ ${level} and ${within}`,
  })

/** The countries, and the regions within each. */
export const regionSource = {
  countries: () => allRows({ formId: 'bd_country', needRes: 'id,number,name' }),
  provinces: ({ number }: Pick<Region, 'number'>) => divisions(1, equals('basedatafield.country.number', number)),
  cities: ({ id }: Pick<Region, 'id'>) => divisions(2, equals('parent.id', id)),
  districts: ({ id }: Pick<Region, 'id'>) => divisions(3, equals('parent.id', id)),
}
