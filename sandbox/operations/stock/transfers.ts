/*
 * Records transfers between storerooms and moves the goods only when the receiving side confirms.
 * apply tries named sources on a copy of the stock and stores the transfer with status 'A'; end
 * later takes it to 'C' when it is received or 'D' when it is cancelled, and neither can be left
 * again. The real stock changes in move, which runs while a confirmation is being handled.
 * directionOf decides both which transfers a user sees and which of the two endings that user may
 * choose.
 */
import type { Data } from '../../data'
import type { Transfer, TransferLine } from '../../data/stock/transfers'
import { clock, nextId, words } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, paged, post } from '../../operation'
import { shownPage } from '../lists/narrowing'
import { found } from '../look-ups'
import { goodsOf, signedBy, type SentSerial, type Writer } from '../materials/entering'
import { billStatuses, goodsRow, personName, type Reader } from '../materials/rows'
import { nextBillNumber } from '../numbering'
import { heldAt, moving, putIn, quantitiesOf, takeOut } from './ledger'

/**
 * The key type spells out inWarehouseId, inLocatorId, outWarehouseId and outLocatorId. Apart from
 * qty a line may lack anything, and a missing source is settled on confirming.
 */
type SentLine = Partial<
  Record<`${'in' | 'out'}${'Warehouse' | 'Locator'}Id` | 'masterId' | 'unitId' | 'lot', string>
> & { qty: number; serials?: SentSerial[] }

interface SentTransfer {
  id: string
  cancel: boolean
  inOrOut: Transfer['direction']
  comment: string
  transferApplicationLineDTOList: SentLine[]
}

const area = 'tova_inv'

const typeName = words('随身库调拨', 'Carried stock transfer')

/** A transfer concerns who has applied for it, and who carries one of its sides; nobody else has a direction. */
const directionOf = ({ data, user }: Writer, { personId, direction, lines }: Transfer) => {
  // The applicant keeps the direction that was applied for, even when they also carry one of the
  // sides.
  if (personId === user.id) return direction
  const carries = (storeroomId: string) => data.storerooms.find(({ id }) => id === storeroomId)?.keeperId === user.id
  // The target is looked at first, so whoever carries both sides counts as receiver and can
  // confirm but not cancel.
  if (lines.some(({ targetId }) => carries(targetId))) return 'in'
  return lines.some(({ storeroomId }) => carries(storeroomId)) ? 'out' : undefined
}

const lineRow = (reader: Reader, line: TransferLine) => {
  const source = goodsRow(reader, line)
  // goodsRow knows one place per line, so the target is put where the source stands and the row is
  // built a second time, for the names of its warehouse and location.
  const target = goodsRow(reader, { ...line, storeroomId: line.targetId, locatorId: line.targetLocatorId })
  return {
    masterId: source.itemsId,
    masterName: source.itemsName,
    masterNumber: source.itemsNumber,
    masterModel: source.itemsModelnum,
    picturefield: source.materialImg,
    qty: line.qty,
    unitName: source.uomName,
    outWarehouseName: source.warehouseName,
    outLocatorName: source.locationName,
    inWarehouseName: target.warehouseName,
    inLocatorName: target.locationName,
  }
}

const transferRow = (reader: Reader, transfer: Transfer) => ({
  id: transfer.id,
  number: transfer.number,
  bsStatus: transfer.status,
  bsStatusValue: billStatuses[transfer.status][reader.user.language],
  inOrOut: directionOf(reader, transfer),
  txnTypeName: typeName[reader.user.language],
  comment: transfer.comment,
  createTime: transfer.createdAt,
  modifyName: personName(reader, transfer.changedBy),
  modifyTime: transfer.changedAt,
  transferApplicationLineDTOList: transfer.lines.map((line) => lineRow(reader, line)),
})

/** The giving side cancels an open transfer, the receiving side closes it. */
const end = (call: Writer, id: string | undefined, side: Transfer['direction'], work?: (open: Transfer) => void) => {
  const transfer = found(call.data.transfers, id, '调拨单')
  // Only 'A' is open. A second confirmation is refused here, before it could move the goods again.
  if (transfer.status !== 'A')
    throw new Refusal(
      `调拨单 ${transfer.number} ${billStatuses[transfer.status].zh_CN}`,
      `Transfer ${transfer.number}: ${billStatuses[transfer.status].en_US}`,
    )
  // Someone with no part in the transfer has the direction undefined, which matches neither side,
  // so both endings are refused.
  if (directionOf(call, transfer) !== side)
    throw side === 'in'
      ? new Refusal('只有接收方可以确认', 'Only the receiving side can confirm')
      : new Refusal('只有给出方可以取消', 'Only the giving side can cancel')
  // The work comes before the new status: if it throws, the transfer is still open and can be
  // confirmed later.
  work?.(transfer)
  Object.assign(transfer, { status: side === 'in' ? 'C' : 'D', changedBy: call.user.id, changedAt: clock(new Date()) })
}

/** A source that was left open is the first store of the plant that has the goods. */
const sourceOf = ({ storerooms, stock, serials }: Data, line: TransferLine) => {
  // One store must cover the whole line. For a quantity of 5, a store with 3 is passed over and
  // the next one with 8 is taken. Each serial number must be there too; a line without serials
  // passes that test.
  const has = (storeroomId: string) => {
    const place = { materialId: line.materialId, storeroomId }
    return (
      quantitiesOf(heldAt(stock, place)).avbbaseqty >= line.qty &&
      line.serials.every(({ number }) => heldAt(serials, place).some((serial) => serial.number === number))
    )
  }
  return line.storeroomId || storerooms.find(({ id, kind }) => kind === 'MAIN' && has(id))?.id || ''
}

const move = (data: Data, line: TransferLine): TransferLine => {
  // An open source is chosen at this moment, not when the transfer was applied for, so goods that
  // arrived in between count.
  const taken = takeOut(data, { ...line, storeroomId: sourceOf(data, line) })
  const { targetId } = line
  // Without a named locator the goods go to the first one listed for the target store, if it has
  // locators.
  const targetLocatorId =
    line.targetLocatorId || data.locators.find(({ storeroomId }) => storeroomId === targetId)?.id || ''
  putIn(data, { ...taken, storeroomId: targetId, locatorId: targetLocatorId })
  // The answer takes the place of the stored line, which from then on names the locator that was
  // really used.
  return { ...taken, targetId, targetLocatorId }
}

const apply = (call: Writer, { inOrOut, comment = '', transferApplicationLineDTOList }: Partial<SentTransfer>) => {
  const { data, user } = call
  if (!user.rights.INV_TRANSREQ?.add) throw new Refusal('没有新增调拨单的权限', 'You have no right to create transfers')
  if (!inOrOut || !transferApplicationLineDTOList?.length)
    throw new Refusal('调拨单没有物料', 'The transfer has no materials')
  // The client speaks of masterId and of an out and an in side; a stored line has materialId, its
  // source in storeroomId and its destination in targetId.
  const lines = transferApplicationLineDTOList.map((line) => ({
    ...goodsOf({ ...line, materialId: line.masterId, storeroomId: line.outWarehouseId, locatorId: line.outLocatorId }),
    targetId: line.inWarehouseId ?? '',
    targetLocatorId: line.inLocatorId ?? '',
  }))
  // A source that is named must have the goods now, though they stay there for the time being.
  const trial = { ...data, ...structuredClone({ stock: data.stock, serials: data.serials }) }
  // The lines draw on the same copy one after another, so two lines of 3 from one store need 6
  // there, not 3 twice. Lines with an open source are left out, as there is no store to ask yet.
  for (const line of lines) if (line.storeroomId) takeOut(trial, line)

  const signed = signedBy(call)
  const id = nextId('transfers', data.transfers)
  const number = nextBillNumber('TR', data.transfers)
  // A new transfer counts as last changed by its applicant, so the list has a name and a time to
  // show before anyone ends it.
  const changed = { changedBy: signed.personId, changedAt: signed.createdAt }
  data.transfers.push({ ...signed, ...changed, id, number, direction: inOrOut, status: 'A', comment, lines })
  return { id }
}

export const operations = [
  get(area, 'getTransferApplicationInfo', ['inOrOut', 'orderBys', ...paged], (call) => {
    const { inOrOut = 'all' } = call.sent
    // Transfers without a direction for this user drop out first, even when 'all' is asked for.
    const own = call.data.transfers.filter((transfer) => {
      const direction = directionOf(call, transfer)
      return direction && [direction, 'all'].includes(inOrOut)
    })
    // New transfers are pushed to the end, so the reversed copy shows the latest first and leaves
    // the stored order alone.
    return shownPage(own.toReversed(), call.sent, (transfer) => transferRow(call, transfer))
  }),

  post<SentTransfer>(area, 'postTransferApplicationSaveUpdate', (call) =>
    call.sent.cancel ? end(call, call.sent.id, 'out') : apply(call, call.sent),
  ),

  post<{ id: string }>(area, 'PushInvTransferReq', (call) =>
    end(call, call.sent.id, 'in', (transfer) => {
      // All lines move within a single call of moving, and the transfer takes on the new lines
      // once that call has returned.
      transfer.lines = moving(call.data, () => transfer.lines.map((line) => move(call.data, line)))
    }),
  ),
]
