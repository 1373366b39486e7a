import { Hono } from 'hono'
import { centres, tenant, type Centre } from './data/centres'
import type { Language } from './data/values'
import { done, failed } from './envelope'
import { textOf, type Env } from './request'
import type { World } from './world'

const say = (language: string, zh: string, en: string) => (language === 'en_US' ? en : zh)

const wrongPassword = (language: string) => say(language, '用户名或密码错误', 'Wrong user name or password')

/** The login server that knows everybody's data centres and signs in to any of them. */
export const unifiedLogin = (world: World) => {
  const app = new Hono<Env>()

  app.get('/getTenantList', (c) => {
    const account = world.accountOf(textOf(c.get('sent').username))
    const list = centres
      .filter(({ number }) => account?.centres.includes(number))
      .map(({ number, name, path, accountId }) => ({
        name: name.zh_CN,
        number,
        clusterNumber: tenant.cluster,
        parentNumber: tenant.number,
        qehUrl: c.get('origin') + path,
        cusDatacenterId: accountId,
      }))
    return c.json(done(list))
  })

  app.post('/postLogin', (c) => {
    const sent = c.get('sent')
    const language = textOf(sent.language)
    const account = world.accountOf(textOf(sent.username))
    if (!account || !world.passwordFits(account, textOf(sent.password))) return c.json(failed(wrongPassword(language)))
    const centre = centres.find(({ number }) => number === sent.dataCenterNumber && account.centres.includes(number))
    if (!centre || sent.tenantNumber !== tenant.number || sent.clusterNumber !== tenant.cluster) {
      return c.json(failed(say(language, '数据中心不存在或无权访问', 'No access to this data centre')))
    }
    return c.json(done({ accessToken: world.signIn(account, centre) }))
  })

  return app
}

/** The login of a server that stands alone, with the data centres that it keeps. */
export const ownLogin = (world: World, path: string) => {
  const app = new Hono<Env>()
  const own = centres.filter((centre) => centre.path === path)
  const centreOf = (accountId: unknown): Centre | undefined => own.find((centre) => centre.accountId === accountId)

  app.get('/auth/getAllDatacenters.do', (c) =>
    c.json(own.map(({ accountId, number, name }) => ({ accountId, accountNumber: number, accountName: name.zh_CN }))),
  )

  app.get('/auth/getPublicKey.do', (c) => {
    const { accessKey, accountId } = c.get('sent')
    if (!accessKey || !centreOf(accountId)) return c.json({ success: false, errorMessage: '数据中心不存在' })
    return c.json({ success: true, publicKey: world.keys.handOut(textOf(accessKey)) })
  })

  app.post('/kapi/app/tova_setup/userLogin', (c) => {
    const sent = c.get('sent')
    const centre = centreOf(c.req.header('accountId'))
    if (!centre) return c.json({ errorcode: 'login.loginWrongAccountException', message: '数据中心不存在' })
    const account = world.accountOf(textOf(sent.useraccount))
    const password = world.keys.open(textOf(sent.accessKey), decodeURIComponent(textOf(sent.password)))
    if (!account?.centres.includes(centre.number) || password === undefined || !world.passwordFits(account, password)) {
      return c.json(failed(wrongPassword(textOf(sent.language) as Language)))
    }
    return c.json(done({ accessToken: world.signIn(account, centre) }))
  })

  return app
}
