import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { press as line, start as begin } from '../checks/checks'
import { atRest, openApp, sandbox } from '../support'
import { openTask, pump } from './on-site'

const trial = async () => (await openApp({ path: '/?trial=OnSite' })).page
const task = async (name: string, operation?: string) => (await openTask(name, { operation })).page

/** What opens each list, the operation that reads it, and one of its rows. */
const lists: [name: string, start: () => Promise<Page>, taps: string[], operation: string, row: string][] = [
  ['cost types', trial, ['Cost sheet'], 'getCommonDataList', '差旅费'],
  ['report types', trial, ['Report sheet'], 'getDownListDefault', '天气原因'],
  ['tool types', trial, ['Tool sheet', '添加直接工器具'], 'getDownListDefault', '工具'],
  ['tools', () => task(pump, 'add-tool'), ['添加编码工器具', '请选择'], 'getWorkCenterResourcePage', '扭矩扳手'],
  [
    'checklists to add',
    () => begin(line).then(() => task(line)),
    ['添加检查项表单'],
    'GetInCheckGroupListByWoopId',
    '电机检查',
  ],
  [
    'articles',
    () => openApp({ as: 'tech' }).then(({ page }) => page),
    ['我的', '知识文章'],
    'getkbarticalTree',
    '泵类设备',
  ],
]

test.each(lists)(
  'Where the %s could not be read, they can be asked for again',
  async (_, start, taps, operation, row) => {
    const page = await start()
    await atRest(page)
    await sandbox.rules({ path: operation, status: 502 })
    for (const name of taps) {
      await page.getByText(name).last().tap()
      await atRest(page)
    }
    const retry = page.getByRole('button', { name: '加载失败，点击重试' }).last()
    await retry.waitFor()
    expect(
      await page
        .getByText(/未维护|未查询到/)
        .filter({ visible: true })
        .count(),
    ).toBe(0)
    await sandbox.rules()
    await retry.tap()
    await page.getByText(row).last().waitFor()
  },
)
