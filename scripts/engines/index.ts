/*
 * Builds the app once, then takes the same way through it in two browsers, one after the other,
 * each with a server of its own. The way is a list of names to tap and wait for, broken by
 * numbered screenshots, and ends with a look at the faults that the page has gathered. A walk that
 * throws makes the answer false, yet the next browser still gets its turn.
 */
import { mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { build } from 'vite'
import { accounts } from '../../sandbox/accounts'
import { serveBuild, storeEntries } from '../phone'
import { startChromium, startWebKit, type Browser } from './browsers'
import { createHand, pause } from './hand'

const pictures = '.cache/engines/pictures'

/** A technician's day, past most kinds of screens. */
const walk = async (browser: Browser, address: string, show: (name: string) => Promise<void>) => {
  const { open, see, tap, type, faults } = createHand(browser)
  const { user, password } = accounts.find((one) => one.user === 'tech')!

  await open(address)
  await see('Password')
  // The entry goes into the storage of the page's origin, so the app has to be open first. Opening
  // it again starts it with this locale, which the Chinese names below rely on, and begins a new
  // list of faults.
  await browser.run(storeEntries, { locale: 'zh-Hans' })
  await open(address)
  await type('请输入用户名/手机号/邮箱', user)
  await type('登录密码', password)
  await show('login')
  await tap('登录')
  await see('今日任务')
  await show('home')

  await tap('任务')
  await see('一号循环水泵轴承异响')
  await show('list')
  await tap('一号循环水泵轴承异响', '录入结果')
  await see('轴封无泄漏')
  await show('checks')
  await tap('正常', '确认提交', '暂不标记完成')
  await see('共4项内容需要确认，完成1项')
  await show('task')
  await tap('back')

  await tap('皮带输送机跑偏调整', '开始任务', '确认，可并行处理当前任务')
  await show('question')
  await tap('开始当前任务', '添加物料投入', '随身库', '骨架油封', '下一步')
  await see('来源仓库')
  await show('sheet')
  await tap('确认提交', '标记任务完成')
  await type('请在此输入明细事由及备注信息...', 'Belt runs straight')
  await show('dialog')
  await tap('确定')
  await see('工作完成')
  await tap('back')

  await tap('create', '服务申请', '澄川一厂', '故障报修')
  await see('联系人')
  await show('form')
  await tap('back', '确定')

  await tap('我的', '离线模式', '冲压线点检', '下载数据', '开始下载', '进入离线模式（1）', '确定')
  await see('离线数据')
  await show('offline')
  // A walk can reach its end although something threw on the way; a single fault kept in the page
  // still fails it.
  const found = await faults()
  if (found.length) throw new Error(found.join('\n'))
}

/** Answers whether the app got through both. */
export const run = async () => {
  rmSync(pictures, { recursive: true, force: true })
  mkdirSync(pictures, { recursive: true })
  // Without a mode Vite builds for production, which is also what serveBuild takes for 'shipped'.
  await build({ logLevel: 'error' })

  let well = true
  for (const start of [startChromium, startWebKit]) {
    // Each meets a sandbox in which nothing has been done yet.
    const [server, browser] = await Promise.all([serveBuild('shipped'), start()])
    let shown = 0
    const show = async (name: string) => {
      // What was tapped or typed last is drawn first.
      await pause()
      // Two digits keep the files in the order of the walk: 01-login comes first, and 10-offline
      // sorts after 09-form.
      const place = `${pictures}/${browser.name}-${String(++shown).padStart(2, '0')}-${name}.png`
      writeFileSync(place, await browser.picture())
    }
    try {
      await walk(browser, server.address, show)
      console.log(`ok      ${browser.name}`)
    } catch (fault) {
      well = false
      console.log(`FAILED  ${browser.name}:`, fault)
      await show('failed')
    } finally {
      await Promise.all([browser.close(), server.close()])
    }
  }
  console.log(`Pictures of the way stand in ${pictures}.`)
  return well
}
