/*
 * Reports a fault online, then completes the task offline with one more answer. The promised
 * request must not exist before the upload, and afterwards its number depends on whether that
 * answer took the fault back.
 */
import { expect, test } from 'vitest'
import { enter, item, openGroup, pump, submit, tap } from '../checks/checks'
import { sandbox } from '../support'
import * as offline from './offline'

// The first row answers another item and leaves the '异常' standing, which makes 1 request; the
// second turns the same item to '正常', which makes 0.
test.each([
  ['运转声音', '平稳', 1],
  ['轴封无泄漏', '正常', 0],
])(
  'A completion without a network creates what a finding has promised; after "%s: %s" there: %i',
  async (check, answer, count) => {
    const online = await openGroup(pump, '水泵运行检查')
    await tap(item(online, '轴封无泄漏'), '异常')
    await submit(online)
    await online.close()

    const { page } = await offline.takeAlong([pump])
    await offline.openStored(page, pump)
    await enter(page, '水泵运行检查')
    await offline.verdict(page, check, answer)
    await offline.save(page)
    await offline.step(page, '标记任务完成', '等待确认工作完成')
    await offline.back(page)
    const requests = () => sandbox.rows('requests', { name: `${pump}：轴封无泄漏` })
    expect(await requests()).toEqual([])
    await offline.upload(page, '成功1条，失败0条')
    expect(await requests()).toHaveLength(count)
  },
)
