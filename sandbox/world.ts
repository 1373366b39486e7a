import { randomUUID } from 'node:crypto'
import { accounts, type Account } from './accounts'
import { seed, type Data } from './data'
import { centres, type Centre } from './data/centres'
import { createKeyDesk } from './keys'

interface Session {
  user: string
  centre: Centre
  since: number
}

const sessionLife = 12 * 3_600_000

/** All that one running sandbox remembers. */
export const createWorld = (version: string, now: () => Date = () => new Date()) => {
  const books = new Map<string, Data>()
  const passwords = new Map<string, string>()
  const sessions = new Map<string, Session>()

  const reset = () => {
    books.clear()
    passwords.clear()
    accounts.forEach(({ user, password }) => passwords.set(user, password))
  }
  reset()

  const dataOf = (centre: Centre) => {
    const data = books.get(centre.number) ?? structuredClone(seed(centre, now()))
    books.set(centre.number, data)
    return data
  }

  const personOf = (account: Account, centre: Centre) =>
    dataOf(centre).people.find((person) => person.login === account.user)!

  return {
    version,
    now,
    keys: createKeyDesk(now),
    reset,
    dataOf,
    personOf,

    /** People sign in with their user name, phone number or e-mail address. */
    accountOf: (typed: string) =>
      accounts.find((account) => {
        const { login, phone, email } = personOf(
          account,
          centres.find(({ number }) => account.centres.includes(number))!,
        )
        return [login, phone, email].includes(typed.trim().toLowerCase())
      }),

    passwordFits: (account: Account, password: string) => passwords.get(account.user) === password,

    /** A new password ends what was signed in with the old one. */
    setPassword: (account: Account, password: string) => {
      passwords.set(account.user, password)
      sessions.forEach((session, token) => session.user === account.user && sessions.delete(token))
    },

    /** Who signs in gets the data in the language of the login page. */
    signIn: (account: Account, centre: Centre, language: string) => {
      personOf(account, centre).language = language === 'en_US' ? 'en_US' : 'zh_CN'
      const token = randomUUID().replaceAll('-', '')
      sessions.set(token, { user: account.user, centre, since: now().getTime() })
      return token
    },

    /** Who a token stands for at the server behind `path`; nobody when it is unknown, old or from elsewhere. */
    session: (token: string, path: string) => {
      const session = sessions.get(token)
      if (!session || session.centre.path !== path || now().getTime() - session.since > sessionLife) return undefined
      const { user, centre } = session
      const data = dataOf(centre)
      return { centre, data, user: data.people.find(({ login }) => login === user)! }
    },
  }
}

export type World = ReturnType<typeof createWorld>
