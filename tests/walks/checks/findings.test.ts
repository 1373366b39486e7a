/*
 * Records a finding, replaces it with a normal answer and records it again, comparing the
 * sandbox's stored answer with the same three marks both times.
 */
import { expect, test } from 'vitest'
import { sandbox } from '../support'
import { enter, item, openGroup, pump, submit, tap } from './checks'

test('A finding that comes back is stored as it shows, repaired and followed up', async () => {
  const page = await openGroup(pump, '水泵运行检查')
  const seal = item(page, '轴封无泄漏')
  const stored = async () => {
    // The item is found by having an answer, not by its name, so the test needs the seal to be the
    // first one answered.
    const { answer } = (await sandbox.rows('checkItems')).find(({ answer: given }) => given)!
    return [answer!.value, answer!.isRecovered, answer!.isTrack]
  }
  const find = async () => {
    for (const name of ['异常', '已修复', '跟踪']) await tap(seal, name)
    await submit(page)
    expect(await stored()).toEqual(['N', 'Y', 'Y'])
  }
  await find()
  await enter(page, '水泵运行检查')
  // The normal answer in between makes the second finding a return, not a repeated save of the
  // same state.
  await tap(seal, '正常')
  await submit(page)
  await enter(page, '水泵运行检查')
  await find()
})
