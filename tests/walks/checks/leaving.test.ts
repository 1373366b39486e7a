/*
 * Checks when leaving a group asks for confirmation. Unfinished text and a photo that failed to
 * upload count as losses; an emptied field does not, and the Cancel button leaves without a
 * question in either state. `turnRound` tries both ways back and refuses each time, so the editor
 * is still open afterwards.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { photo, pick } from '../capture/attachments'
import { located } from '../steps'
import { sandbox } from '../support'
import { enter, item, openGroup, pump, tap, type } from './checks'

/** Goes back by the key and by the arrow, and stays when asked. */
const turnRound = async (page: Page) => {
  // Declining closes the question, so the arrow starts from the same state as the key did.
  for (const goBack of [() => page.keyboard.press('Escape'), () => tap(page, 'back')]) {
    await goBack()
    const question = page.getByRole('alertdialog')
    expect(await question.innerText()).toContain('如果退出，当前输入的内容将不会被保存')
    await tap(question, '取消')
  }
}

test('Going back from a group asks only where entries would be lost, and Cancel never asks', async () => {
  // One upload fails, which leaves a photo that exists only in the editor.
  await sandbox.rules({ path: 'uploadFile', times: 1, status: 500 })
  const page = await openGroup(pump, '水泵运行检查', located)
  const finding = item(page, '其他发现')
  const left = () => page.locator('.check-row').first().waitFor({ state: 'detached' })
  // Still being typed.
  await finding.getByRole('textbox').fill('护罩松动')
  await turnRound(page)
  // With the text gone there is nothing to lose, so the next Escape must close the editor at once.
  await type(finding, '')
  await page.keyboard.press('Escape')
  await left()

  await enter(page, '水泵运行检查')
  const seal = item(page, '轴封无泄漏')
  await tap(seal, '展开')
  await pick(seal, [await photo(page, 'a.jpg')])
  await tap(page.getByRole('alertdialog').filter({ hasText: '上传失败' }), '确定')
  await turnRound(page)
  // The failed photo is still there, yet this button leaves without asking.
  await tap(page, '取消')
  await left()
})
