/*
 * Walks through the knowledge articles on a phone: the tree of groups, the search, an article's
 * text and pictures, and its attached files. openKnowledge leads to the tree, and from there a
 * test taps its way down to an article. Some tests first change the sandbox's tree or an article's
 * body, which has to happen before the page loads them. The browser's own values, such as scroll
 * position, playback time and canvas pixels, tell whether something is truly shown.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { front, holdBack, tapTwice } from '../steps'
import { atOnce, atRest, done, openApp, sandbox } from '../support'

/**
 * Logs in as the technician, goes through the last tab, and returns once the boards are there, so
 * that a test can tap at once.
 */
const openKnowledge = async () => {
  const { page } = await openApp({ as: 'tech' })
  await page.locator('.tab-bar .tab').last().tap()
  await page.getByText('知识文章').tap()
  await page.locator('.boards').waitFor()
  return page
}

/**
 * Reads from the page in front, because pages beneath it may hold groups too.
 */
const groups = (page: Page) => front(page).locator('.group .name').allInnerTexts()

test('Boards narrow the top of the tree; groups without one always show', async () => {
  const page = await openKnowledge()
  expect(await groups(page)).toEqual(['新员工入门', '电气安全', '泵类设备', '通用资料', '待整理'])
  const board = page.locator('.boards').getByText('安全')
  await board.tap()
  // One tap takes 新员工入门 and 电气安全 out of the five and leaves three.
  expect(await groups(page)).toEqual(['泵类设备', '通用资料', '待整理'])

  // This tap leaves the root in place, for its neighbour 泵类设备 can be tapped right after it.
  await page.getByText('待整理').tap()
  await page.getByText('泵类设备').tap()
  await page.getByText('离心泵').tap()
  await page.getByText('返回上级 ( 泵类设备 )').waitFor()
  // Inside a group a change of the board leads back to the root, so it asks first. Cancelling must
  // keep the path; confirming brings back the five groups of the root.
  await board.tap()
  await page.getByText('将退回至根目录').waitFor()
  await page.getByText('取消').tap()
  await page.getByText('将退回至根目录').waitFor({ state: 'detached' })
  expect(await page.locator('.path button').allInnerTexts()).toEqual(['根目录', '泵类设备', '离心泵'])
  await board.tap()
  await page.getByText('确定').tap()
  await expect.poll(() => groups(page)).toHaveLength(5)
})

/** Groups inside each other, with more beside each than the screen holds. */
const deepGroup = (depth: number): object => ({
  groupId: `${depth}`,
  groupName: `第 ${depth} 层的设备与备件`,
  createtime: '2020-01-01 00:00:00',
  kbarticalGroups: depth < 5 ? [...manyGroups(depth), deepGroup(depth + 1)] : manyGroups(depth),
})
/**
 * Twenty neighbours, each with one article inside so that no group is empty. Together with
 * deepGroup they make five nested levels, the fifth holding neighbours only.
 */
const manyGroups = (depth: number) =>
  Array.from({ length: 20 }, (_, at) => ({
    groupId: `${depth}-${at}`,
    groupName: `${at}`,
    createtime: '2021-01-01 00:00:00',
    kbarticals: [{ id: '1', name: '', createtime: '' }],
  }))

test('A double tap enters one level, which begins at its top and is in sight at the end of the path', async () => {
  const data = [{ ...deepGroup(1), kbboard: '安全' }, ...manyGroups(0)]
  await sandbox.rules({ path: 'getkbarticalTree', answer: done(data) })
  const page = await openKnowledge()
  const top = () =>
    front(page)
      .locator('.page-scroller')
      .evaluate((scroller) => scroller.scrollTop)
  for (let depth = 1; depth <= 5; depth++) {
    const group = page.locator('.group').getByText(`第 ${depth} 层`)
    await group.scrollIntoViewIfNeeded()
    // Proves that the group had to be scrolled to; without that, the return to zero below would
    // say nothing. At the root the group comes first in the data, yet it stands further down: it
    // dates from 2020, its neighbours from 2021.
    expect(await top()).toBeGreaterThan(0)
    await tapTwice(group)
    await expect.poll(top).toBe(0)
    // The path has the root and one button for each level entered, so two at depth 1 and six at
    // depth 5. If the second tap had entered a group of the next level, there would be one more.
    expect(await page.locator('.path button').count()).toBe(depth + 1)
  }
  const last = (await page.locator('.path button').last().boundingBox())!
  expect(last.x + last.width).toBeLessThanOrEqual(390)
})

test('A found article shows its text without what would run in it', async () => {
  const page = await openKnowledge()
  await page.getByRole('button', { name: 'magnify' }).tap()
  await page.getByPlaceholder('按名称搜索').fill('扭力')
  // The first word finds nothing, and the message must give way once the text is corrected.
  await page.getByText('未搜索到数据').waitFor()
  await page.getByPlaceholder('按名称搜索').fill('扭矩')
  await page.getByText('常用扭矩表').tap()
  const text = page.locator('.rich-text')
  await text.getByText('M12').waitFor()
  expect(await text.innerHTML()).not.toMatch(/script|onerror/)
  // An error handler of a picture runs only after its loading has failed, so the title is read
  // when the page has come to rest.
  await atRest(page)
  expect(await page.title()).toBe('Orvane')
  expect(await page.locator('.page-watermark').last().innerText()).toContain('李伟 0001')
})

test('A picture of an article gets its token, but not one whose address is an operation', async () => {
  // The first address climbs out of /attachment by its dots. In the second, browsers read %2e%2e
  // as two dots as well, so a/ is cancelled, the next step leaves /attachment, and
  // /%6Bapi/v2/tova/remove remains, where %6B stands for k. The third stays inside.
  const sources = ['../kapi/app/tova_base_data/deleteFileLogList', 'a/%2e%2e/../%6Bapi/v2/tova/remove', 'leak.svg']
  const body = sources.map((source) => `<img src="/attachment/${source}">`).join('')
  await sandbox.change('articles', { name: '循环水泵轴承更换步骤' }, { body })
  const page = await openKnowledge()
  await page.getByText('泵类设备').tap()
  await page.getByText('离心泵').tap()
  await page.getByText('循环水泵轴承更换步骤').tap()
  await page.locator('.rich-text img').last().waitFor()
  await atRest(page)
  const asked = (await sandbox.log()).filter(({ path }) => /deleteFile|remove|leak/.test(path))
  // One entry for each picture in its order: all three were requested, and the token went with the
  // last alone.
  expect(asked.map(({ query }) => 'access_token' in query)).toEqual([false, false, true])
})

test('The files of an article open: its video, and its PDF with Chinese text under the watermark', async () => {
  const page = await openKnowledge()
  const missing: string[] = []
  // Listens from here on and gathers the address of each failed answer; the list must still be
  // empty at the end.
  page.on('response', (answer) => answer.status() >= 400 && missing.push(answer.url()))
  await page.getByText('泵类设备').tap()
  await page.getByText('离心泵').tap()
  await page.getByText('循环水泵轴承更换步骤').tap()
  await page.locator('.rich-text img').waitFor()
  const picture = page.locator('.rich-text img')
  // naturalWidth is zero until the picture has been loaded and could be read.
  await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)

  await page.getByText('fan-start.mp4').tap()
  const video = page.locator('video')
  await expect.poll(() => video.evaluate((player: HTMLVideoElement) => player.currentTime)).toBeGreaterThan(0)
  await page.goBack()
  await video.waitFor({ state: 'detached' })

  // The wait begins before the tap, or a quick answer could slip by. The name is that of a
  // character map with which PDFs encode Chinese text.
  const codes = page.waitForResponse(/UniGB-UCS2-H/)
  await page.getByText('pump-manual.pdf').tap()
  expect((await codes).ok()).toBe(true)
  const sheet = front(page).locator('.sheet canvas')
  /** How much of the first lines is ink. */
  const ink = () =>
    sheet.first().evaluate((canvas: HTMLCanvasElement) => {
      const { width } = canvas
      // A canvas that has not been drawn yet may have no width, and getImageData throws for an
      // empty area.
      if (!width) return 0
      const { data } = canvas.getContext('2d')!.getImageData(0, 0, width, Math.round(width / 4))
      // Pixels come as four values each, so every fourth value is the red one, and below 100 it
      // counts as dark. A canvas 800 wide is read 200 deep.
      return data.filter((value, at) => at % 4 === 0 && value < 100).length
    })
  await expect.poll(ink).toBeGreaterThan(125)
  expect(await sheet.count()).toBe(3)
  expect(await front(page).locator('.page-watermark').innerText()).toContain('李伟 0001')
  expect(missing).toEqual([])
})

test('A document that comes when the user has left its article does not open', async () => {
  const page = await openKnowledge()
  await page.getByText('泵类设备').tap()
  await page.getByText('离心泵').tap()
  await page.getByText('循环水泵轴承更换步骤').tap()
  // The hold must be in place before the tap that asks for the file. Waiting for asked then makes
  // sure that Back comes while the document is under way.
  const file = await holdBack(page, /pump-manual\.pdf/)
  await page.getByText('pump-manual.pdf').tap()
  await file.asked
  // Back gives up the wait, and only then leaves.
  await atOnce(() => page.goBack())
  await page.goBack()
  await page.locator('.rich-text').waitFor({ state: 'detached' })
  file.release()
  // Read after the release: had the late document opened, its page would stand in front of the
  // tree.
  expect(await front(page).getAttribute('data-path')).toBe('pages/kbartical-detail/kbartical-tree')
})
