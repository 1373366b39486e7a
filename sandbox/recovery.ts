/*
 * Walks a user through replacing a forgotten password and holds the state between the steps in
 * memory. A solved captcha is exchanged for an SMS code, a confirmed SMS code for the right to
 * reset, and each step refuses unless the one before it has left its mark. Captchas are kept by
 * token and SMS proofs by user, and both age by the clock of the world, so a test can move time.
 */
import { randomBytes, randomInt } from 'node:crypto'
import type { Account } from './accounts'
import { text } from './data/texts'
import type { World } from './world'

const codeLife = 10 * 60_000
const shortestPassword = 6

/** What a step of the recovery answers besides its own values. */
export interface Step {
  success: boolean
  msg: string
}

/**
 * Shared by all steps, so it must not be changed; checkSms spreads it into a new object to add its
 * value.
 */
const yes: Step = { success: true, msg: '' }
const no = (msg: string): Step => ({ success: false, msg })

/** A captcha: the code as a picture, each figure turned a little. */
const drawn = (code: string) => {
  const figures = [...code].map((figure, n) => {
    // Four figures stand at 18, 44, 70 and 96, within the width of 120, and each turns about its
    // own centre by -18 to 18 degrees.
    const x = 18 + n * 26
    return `<text x="${x}" y="32" transform="rotate(${randomInt(-18, 19)} ${x} 26)">${figure}</text>`
  })
  const svg =
    '<svg xmlns="http://www.w3.org/2000/svg" width="120" height="44" viewBox="0 0 120 44">' +
    '<rect width="120" height="44" fill="#eef2fb"/><path d="M4 30q28-24 56-6t56-10" stroke="#9db2e0" fill="none"/>' +
    `<g font-family="monospace" font-size="28" text-anchor="middle" fill="#2d4a8a">${figures.join('')}</g></svg>`
  return `data:image/svg+xml;base64,${Buffer.from(svg).toString('base64')}`
}

/** A forgotten password: first a captcha, then a code by SMS, then the new password. */
export const createRecovery = (world: World) => {
  const pictures = new Map<string, { code: string; since: number; read: boolean }>()
  const proofs = new Map<string, { code: string; since: number; randomCode: string }>()

  // An entry older than ten minutes counts as absent, the same as one that never existed.
  const fresh = <Kept extends { since: number }>(kept: Kept | undefined) =>
    kept && world.now().getTime() - kept.since <= codeLife ? kept : undefined

  return {
    picture: () => {
      const token = randomBytes(12).toString('hex')
      // The upper bound is excluded, so this is 1000 to 9999: four figures without a leading zero.
      const code = String(randomInt(1000, 10_000))
      pictures.set(token, { code, since: world.now().getTime(), read: false })
      return { content: drawn(code), vCode: token }
    },

    checkPicture: (token: string, typed: string): Step => {
      const picture = fresh(pictures.get(token))
      if (picture?.code !== typed.trim()) return no(text('图片验证码错误', 'The code is not that of the picture'))
      picture.read = true
      return yes
    },

    /** An SMS needs a solved captcha, and each captcha sends only one. */
    sendSms: (account: Account | undefined, token: string): Step => {
      if (!fresh(pictures.get(token))?.read)
        return no(text('请先输入图片验证码', 'Please type the code from the picture first'))
      // Removed before the account is looked at, so an unknown account uses up the captcha as
      // well.
      pictures.delete(token)
      if (!account) return no(text('账号不存在', 'There is no such account'))
      const code = String(randomInt(100_000, 1_000_000))
      // The empty randomCode marks a proof that is not confirmed yet. A second SMS replaces the
      // first, whose code then no longer counts.
      proofs.set(account.user, { code, since: world.now().getTime(), randomCode: '' })
      console.info(`[sandbox] SMS to ${account.user}: ${code}`)
      return yes
    },

    checkSms: (account: Account | undefined, typed: string): Step & { randomCode?: string } => {
      const proof = account && fresh(proofs.get(account.user))
      if (proof?.code !== typed.trim()) return no(text('短信验证码错误', 'The code is not that of the SMS'))
      proof.randomCode = randomBytes(8).toString('hex')
      return { ...yes, randomCode: proof.randomCode }
    },

    reset: (account: Account | undefined, password: string | undefined, randomCode?: string): Step => {
      const proof = account && fresh(proofs.get(account.user))
      // A caller may leave the randomCode out, and then the confirmed proof is enough; one that is
      // sent has to match.
      if (!proof?.randomCode || (randomCode !== undefined && randomCode !== proof.randomCode))
        return no(text('请先完成手机验证', 'Please confirm your phone first'))
      if (password === undefined) return no(text('密码无法解密', 'The password cannot be decrypted'))
      if (password.length < shortestPassword)
        return no(text(`密码长度最小为${shortestPassword}位`, `A password has at least ${shortestPassword} characters`))
      world.setPassword(account!, password)
      // One confirmation serves one reset. The refusals above leave the proof in place, so a
      // password that is too short can be followed by another.
      proofs.delete(account!.user)
      return yes
    },
  }
}

export type Recovery = ReturnType<typeof createRecovery>
