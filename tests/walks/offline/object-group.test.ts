/*
 * Takes a round offline, chooses an asset for one of its groups and saves without answering an
 * item. The picker must offer the round's own assets and no others, and the choice alone must
 * reach the server as a record.
 */
import { expect, test } from 'vitest'
import { enter, front, round, start, tap } from '../checks/checks'
import { atRest, sandbox } from '../support'
import * as offline from './offline'

test(
  'A round offers its own assets, and no place; choosing one is enough for a save',
  { timeout: 60_000 },
  async () => {
    await start(round)
    const { page } = await offline.takeAlong([round])
    // The download got by without asking for the asset tree.
    expect(await sandbox.sent('postLineAssetTreeApi')).toEqual([])
    await offline.openStored(page, round)
    await enter(page, '泵组巡检')
    await front(page).locator('.about').getByText('设备/资产').tap()
    await atRest(page)
    const sheet = page.getByRole('dialog')
    expect(await sheet.innerText()).not.toMatch(/L2-B|A-2001/)
    await sheet.getByText('A-2004').first().tap()
    // Back asks before it drops the choice.
    await offline.back(page)
    await tap(page, '取消')
    await offline.save(page)
    await offline.back(page)
    await offline.upload(page, '成功1条，失败0条')

    const { id: assetId } = await sandbox.row('assets', { number: 'A-2004' })
    const [queue] = await offline.queues()
    // The list of answers is empty, yet the record is sent, because the asset alone counts as a
    // change.
    expect(Object.values(queue!.woCheckListRecMap)).toMatchObject([[{ assetId, checklistRecLines: [] }]])
  },
)
