import { words, type Words } from './values'

/** A data centre: a company's books behind one address. A stand-alone server may keep several. */
export interface Centre {
  number: string
  accountId: string
  name: Words
  /** Where its server answers, below the origin. */
  path: string
  /** What its sites are called, headquarters first. */
  sites: Words[]
}

export const centres: readonly Centre[] = [
  {
    number: 'main',
    accountId: '1672839450112345601',
    name: words('澄川制造（本部）', 'Clearbrook Works (Main)'),
    path: '/ierp',
    sites: [
      words('澄川一厂', 'Clearbrook Plant 1'),
      words('澄川二厂', 'Clearbrook Plant 2'),
      words('澄川物流园', 'Clearbrook Logistics Park'),
    ],
  },
  {
    number: 'east',
    accountId: '1672839450112345602',
    name: words('澄川制造（东区）', 'Clearbrook Works (East)'),
    path: '/east/ierp',
    sites: [
      words('东港工厂', 'Eastport Plant'),
      words('东港码头', 'Eastport Quay'),
      words('东港冷库', 'Eastport Cold Store'),
    ],
  },
  {
    number: 'training',
    accountId: '1672839450112345603',
    name: words('澄川制造（培训）', 'Clearbrook Works (Training)'),
    path: '/east/ierp',
    sites: [words('培训车间', 'Training Shop'), words('培训仓库', 'Training Store'), words('培训楼', 'Training House')],
  },
]

/** What a tenant of the unified login server is called. */
export const tenant = { number: 'clearbrook', cluster: 'c01' }
