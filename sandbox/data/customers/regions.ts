import { id, words, type Words } from '../values'

export interface Region {
  id: string
  number: string
  name: Words
}

/** A province (level 1), a city (2) or a district (3). */
export interface Division extends Region {
  level: number
  parent?: Division
  country: string
}

export const countries: Region[] = (
  [
    ['China', '中国'],
    ['Singapore', '新加坡'],
    ['Germany', '德国'],
    ['Brazil', '巴西'],
  ] as const
).map(([number, zh], n) => ({ id: id('countries', n + 1), number, name: words(zh, number) }))

/** A number begins with that of the region above. Dongguan has no districts, Singapore no regions at all. */
const rows: [number: string, zh: string, en: string][] = [
  ['32', '江苏省', 'Jiangsu'],
  ['3201', '南京市', 'Nanjing'],
  ['320102', '玄武区', 'Xuanwu'],
  ['320115', '江宁区', 'Jiangning'],
  ['3205', '苏州市', 'Suzhou'],
  ['320506', '吴中区', 'Wuzhong'],
  ['320508', '姑苏区', 'Gusu'],
  ['33', '浙江省', 'Zhejiang'],
  ['3301', '杭州市', 'Hangzhou'],
  ['330106', '西湖区', 'Xihu'],
  ['330108', '滨江区', 'Binjiang'],
  ['3302', '宁波市', 'Ningbo'],
  ['330206', '北仑区', 'Beilun'],
  ['44', '广东省', 'Guangdong'],
  ['4403', '深圳市', 'Shenzhen'],
  ['440305', '南山区', 'Nanshan'],
  ['4419', '东莞市', 'Dongguan'],
  ['31', '上海市', 'Shanghai'],
  ['3101', '上海市', 'Shanghai'],
  ['310112', '闵行区', 'Minhang'],
  ['310115', '浦东新区', 'Pudong'],
  ['D1', '巴伐利亚州', 'Bavaria'],
  ['D101', '慕尼黑', 'Munich'],
  ['D102', '纽伦堡', 'Nuremberg'],
  ['D2', '萨克森州', 'Saxony'],
  ['D201', '莱比锡', 'Leipzig'],
]

export const divisions: Division[] = []
for (const [number, zh, en] of rows) {
  divisions.push({
    id: id('divisions', divisions.length + 1),
    number,
    name: words(zh, en),
    level: number.length / 2,
    parent: divisions.find((above) => above.number === number.slice(0, -2)),
    country: number.startsWith('D') ? 'Germany' : 'China',
  })
}
