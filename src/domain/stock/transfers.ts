import type { Text } from '../texts'

/** Seen from the user: stock comes "in" to what he carries, or goes "out" of it. */
export type Direction = 'in' | 'out'

interface TransferredLine {
  masterName?: Text
  masterNumber?: Text
  masterModel?: Text
  picturefield?: Text
  qty?: number | null
  unitName?: Text
  /** The source. */
  outWarehouseName?: Text
  outLocatorName?: Text
  /** The target. */
  inWarehouseName?: Text
  inLocatorName?: Text
}

export interface TransferApplication {
  id: string
  number?: Text
  /** "A" while it is open. */
  bsStatus?: Text
  bsStatusValue?: Text
  inOrOut?: Direction | '' | null
  txnTypeName?: Text
  createTime?: Text
  modifyName?: Text
  modifyTime?: Text
  transferApplicationLineDTOList?: TransferredLine[] | null
}

const statusColours: Record<string, string> = { A: 'APPROVED', B: 'INPRG', C: 'CLOSED', D: 'CANCEL' }

/** The status of other records whose colour it takes. */
export const statusColor = ({ bsStatus }: TransferApplication) => statusColours[bsStatus ?? '']

export const directionIcon = ({ inOrOut }: TransferApplication) =>
  inOrOut === 'in' ? 'account-arrow-left' : 'account-arrow-right'

export const unspecified = '未指定'

export const placeText = (storeroom?: Text, locator?: Text) =>
  storeroom ? [storeroom, locator].filter(Boolean).join(' / ') : ''

/** What is moved, told by the first line. */
export const goodsText = ({ transferApplicationLineDTOList: lines }: TransferApplication) => {
  const [first, second] = lines ?? []
  return first ? `${first.masterName ?? ''} ${first.qty ?? ''}${first.unitName ?? ''}${second ? ' 等' : ''}` : ''
}

export const otherSideText = ({ inOrOut, transferApplicationLineDTOList: lines }: TransferApplication) => {
  const first = lines?.[0]
  return inOrOut === 'in'
    ? `来源仓库：${placeText(first?.outWarehouseName, first?.outLocatorName) || unspecified}`
    : `目标仓库：${placeText(first?.inWarehouseName, first?.inLocatorName) || unspecified}`
}
