/*
 * Answers the sign-in and password-recovery requests of the sandbox through two Hono apps. One
 * stands for a login server over all the data centres, the other for a single server that knows
 * just the centres on its own path. Both share their state through the World, which finds
 * accounts, checks passwords, hands out keys and signs people in, and through the Recovery, which
 * judges picture codes, text messages and resets. The translated middleware has to run before a
 * route, because the routes read their parameters from the "sent" that the context holds.
 */
import { Hono } from 'hono'
import { centres, tenant, type Centre } from './data/centres'
import { text } from './data/texts'
import { done, failed } from './envelope'
import type { Recovery } from './recovery'
import { textOf, translated, type Env } from './request'
import type { World } from './world'

const wrongPassword = text('用户名或密码错误', 'Wrong user name or password')
const unknownCentre = text('数据中心不存在', 'There is no such data centre')

/** The login server that knows everybody's data centres and signs in to any of them. */
export const unifiedLogin = (world: World, recovery: Recovery) => {
  const app = new Hono<Env>()
  app.use(translated)

  // An unknown user gets an empty list and no error, since a missing account matches no centre.
  // The account "both" gets main and east, while "tech" gets main alone.
  app.get('/getTenantList', (c) => {
    const account = world.accountOf(textOf(c.get('sent').username))
    const list = centres
      .filter(({ number }) => account?.centres.includes(number))
      .map(({ number, name, path, accountId }) => ({
        name: text(name.zh_CN, name.en_US),
        number,
        clusterNumber: tenant.cluster,
        parentNumber: tenant.number,
        qehUrl: c.get('origin') + path,
        cusDatacenterId: accountId,
      }))
    return c.json(done(list))
  })

  // The password is checked before the centre, so a caller with a wrong one learns nothing about
  // centres. After that the centre must exist and be among the account's own, and the tenant and
  // cluster must match too; "tech" asking for "east" fails here.
  app.post('/postLogin', (c) => {
    const sent = c.get('sent')
    const language = textOf(sent.language)
    const account = world.accountOf(textOf(sent.username))
    if (!account || !world.passwordFits(account, textOf(sent.password))) return c.json(failed(wrongPassword))
    const centre = centres.find(({ number }) => number === sent.dataCenterNumber && account.centres.includes(number))
    if (!centre || sent.tenantNumber !== tenant.number || sent.clusterNumber !== tenant.cluster) {
      return c.json(failed(text('数据中心不存在或无权访问', 'No access to this data centre')))
    }
    return c.json(done({ accessToken: world.signIn(account, centre, language) }))
  })

  app.get('/getVerifyCode', (c) => c.json(done(recovery.picture())))
  app.get('/validateVerifyCode', (c) => {
    const { token, vCode } = c.get('sent')
    return c.json(recovery.checkPicture(textOf(token), textOf(vCode)))
  })
  // What arrives as the phone is looked up with accountOf, just as a user name is at sign-in.
  app.get('/sendVerifyPhone', (c) => {
    const { phone, vCode } = c.get('sent')
    return c.json(recovery.sendSms(world.accountOf(textOf(phone)), textOf(vCode)))
  })
  app.get('/validatePhoneCode', (c) => {
    const { phone, code } = c.get('sent')
    // Passes on the outcome and the message alone; the stand-alone login returns the whole result
    // of checkSms.
    const { success, msg } = recovery.checkSms(world.accountOf(textOf(phone)), textOf(code))
    return c.json({ success, msg })
  })
  // The access key names one attempt: the public key is handed out under it, and resetPassword
  // must send the same one for its password to be opened.
  app.get('/getPublicKey', (c) => {
    const { accessKey } = c.get('sent')
    if (!accessKey) return c.json({ success: false, errorMessage: text('缺少访问标识', 'The attempt is not named') })
    return c.json(done({ publicKey: world.keys.handOut(textOf(accessKey)) }))
  })
  app.post('/resetPassword', (c) => {
    const { phone, accessKey, password } = c.get('sent')
    return c.json(recovery.reset(world.accountOf(textOf(phone)), world.keys.open(textOf(accessKey), textOf(password))))
  })

  // Hono tries routes in the order in which they were added, so this one must stay last or it
  // would answer in place of those above.
  app.all('/:name', (c) => c.json(failed(`Unknown operation ${c.req.method} tova_common_login/${c.req.param('name')}`)))

  return app
}

/** The login of a server that stands alone, with the data centres that it keeps. */
export const ownLogin = (world: World, recovery: Recovery, path: string) => {
  const app = new Hono<Env>()
  for (const own of ['/auth/*', '/kapi/app/tova_setup/userLogin']) app.use(own, translated)
  // Several centres may share a path: "/east/ierp" yields both east and training, which the
  // account id then tells apart.
  const own = centres.filter((centre) => centre.path === path)
  const centreOf = (accountId: unknown): Centre | undefined => own.find((centre) => centre.accountId === accountId)
  /** Whoever the server knows in the data centre that was named. */
  const memberOf = (typed: unknown, accountId: unknown) => {
    const account = world.accountOf(textOf(typed))
    // An unknown centre becomes '', which is in no account's list, so it leads to undefined just
    // as a missing account does. With the id of east, "both" is found and "tech" is not.
    return account?.centres.includes(centreOf(accountId)?.number ?? '') ? account : undefined
  }

  app.get('/auth/getAllDatacenters.do', (c) =>
    c.json(
      own.map(({ accountId, number, name }) => ({
        accountId,
        accountNumber: number,
        accountName: text(name.zh_CN, name.en_US),
      })),
    ),
  )

  app.get('/auth/getPublicKey.do', (c) => {
    const { accessKey, accountId } = c.get('sent')
    if (!accessKey || !centreOf(accountId)) return c.json({ success: false, errorMessage: unknownCentre })
    return c.json({ success: true, publicKey: world.keys.handOut(textOf(accessKey)) })
  })

  // The centre is named in the accountId header, not in the body. The password comes URI-encoded
  // and locked with the key of its accessKey, so it is decoded first and then opened. One that
  // cannot be opened gets the same answer as a wrong one.
  app.post('/kapi/app/tova_setup/userLogin', (c) => {
    const sent = c.get('sent')
    const centre = centreOf(c.req.header('accountId'))
    if (!centre) return c.json({ errorcode: 'login.loginWrongAccountException', message: unknownCentre })
    const account = memberOf(sent.useraccount, centre.accountId)
    const password = world.keys.open(textOf(sent.accessKey), decodeURIComponent(textOf(sent.password)))
    if (!account || password === undefined || !world.passwordFits(account, password)) {
      return c.json(failed(wrongPassword))
    }
    return c.json(done({ accessToken: world.signIn(account, centre, textOf(sent.language)) }))
  })

  app.get('/auth/getVerifyCode.do', (c) => c.json(recovery.picture()))
  app.get('/auth/verifyCode4Pwd.do', (c) => {
    const { token, vCode } = c.get('sent')
    return c.json(recovery.checkPicture(textOf(token), textOf(vCode)))
  })
  app.get('/auth/verifyPhone.do', (c) => {
    const { phone, vCode, accountId } = c.get('sent')
    return c.json(recovery.sendSms(memberOf(phone, accountId), textOf(vCode)))
  })
  app.get('/auth/verifyPhoneCode.do', (c) => {
    const { phone, code, accountId } = c.get('sent')
    return c.json(recovery.checkSms(memberOf(phone, accountId), textOf(code)))
  })
  app.post('/auth/resetPassword.do', (c) => {
    const { phone, accessKey, password, randomCode } = c.get('sent')
    // The centre comes from the header here, while the verifyPhone and verifyPhoneCode steps read
    // it from the sent parameters.
    const account = memberOf(phone, c.req.header('accountId'))
    return c.json(recovery.reset(account, world.keys.open(textOf(accessKey), textOf(password)), textOf(randomCode)))
  })

  return app
}
