/*
 * Builds the sandbox's people and their places in the work centres. Each person gets a copy of the
 * rights of one role. The members then join people to centres by position in the two lists passed
 * in, so both must be seeded first and keep their order. One person may hold several places, each
 * with its own planner flag and range.
 */
import { id, words, type Words } from '../values'
import type { WorkCentre } from './work-centres'

export interface Right {
  view: boolean
  add: boolean
  delete: boolean
}

export interface Person {
  id: string
  number: string
  /** The account that signs in as this person; most colleagues have none. */
  login: string
  name: Words
  /**
   * Six fixed digits and then 10000 + n, which keeps the length at eleven digits up to n = 89999.
   */
  phone: string
  /**
   * Its first part is the login or, for people without one, the letter e and the row number, such
   * as e7.
   */
  email: string
  /** "0" for people from outside. */
  departmentId: string
  position: Words
  /**
   * Follows from the guest role, not from the missing department.
   */
  external: boolean
  /**
   * By code, such as SR or ASSET; a guest has no entries at all.
   */
  rights: Record<string, Right>
  language: 'zh_CN' | 'en_US'
  timeZone: string
  dateFormat: string
  timeFormat: string
  /** Name of the picture among the stored files. */
  picture: string
}

/** A person's place in a work centre; tasks name the place, not the person. */
export interface Member {
  id: string
  personId: string
  workCentreId: string
  planner: boolean
  /** To whom he may give work. Without it a planner may to all, and others to their own centre. */
  range?: 'ALL' | 'LEADER' | 'SELF_SUB' | 'SELF'
}

/**
 * Shared by the roles below, which is why each person receives a clone: a right changed for one
 * person must not change for the others.
 */
const all: Right = { view: true, add: true, delete: true }
const read: Right = { view: true, add: false, delete: false }

/**
 * Checked with satisfies rather than a type annotation, so that the role names stay known and a
 * misspelt role in seedPeople doesn't compile.
 */
const rights = {
  technician: {
    SR: all,
    WO_MAINT: all,
    WO_ASSEMBLE: all,
    ASSET: read,
    INV_TRANSREQ: all,
    KB_ARTICAL: read,
    OFFLINE_MODE: read,
  },
  clerk: { SR: all, WO_MAINT: read, ASSET: read, KB_ARTICAL: read },
  guest: {},
  sales: {
    SR: all,
    ASSET: read,
    KB_ARTICAL: read,
    LEADS: all,
    OPPORTUNITY: all,
    CONTACTS: all,
    MARKETING: all,
    ACCOUNTS: all,
  },
} satisfies Record<string, Record<string, Right>>

/**
 * The first argument of a row gives both id and number, 7 becoming E0007, and must equal the row's
 * position, because seedMembers finds people by position. Rows that name no role get the
 * technician's rights, the manager's among them.
 */
export const seedPeople = (): Person[] => {
  const row = (
    n: number,
    login: string,
    name: Words,
    department: number,
    position: Words,
    role: keyof typeof rights = 'technician',
  ): Person => ({
    id: id('people', n),
    number: `E${String(n).padStart(4, '0')}`,
    login,
    name,
    phone: `138000${String(10000 + n)}`,
    email: `${login || `e${n}`}@clearbrook.example`,
    departmentId: department ? id('departments', department) : '0',
    position,
    external: role === 'guest',
    rights: structuredClone<Record<string, Right>>(rights[role]),
    language: 'zh_CN',
    timeZone: 'Asia/Shanghai',
    dateFormat: 'yyyy-mm-dd',
    timeFormat: 'HH:mm:ss',
    picture: ['tech', 'manager'].includes(login) ? `${login}.svg` : '',
  })
  const technician = words('维修技师', 'Technician')
  return [
    row(1, 'tech', words('李伟', 'Wei Li'), 1, technician),
    row(2, 'manager', words('陈静', 'Jing Chen'), 1, words('维修经理', 'Maintenance Manager')),
    row(3, 'clerk', words('周敏', 'Min Zhou'), 2, words('服务专员', 'Service Clerk'), 'clerk'),
    row(4, 'guest', words('吴磊', 'Lei Wu'), 0, words('', ''), 'guest'),
    row(5, 'both', words('赵强', 'Qiang Zhao'), 1, technician),
    row(6, 'sales', words('孙悦', 'Yue Sun'), 3, words('客户经理', 'Account Manager'), 'sales'),
    row(7, '', words('王芳', 'Fang Wang'), 1, technician),
    row(8, '', words('刘洋', 'Yang Liu'), 1, technician),
    row(9, '', words('黄涛', 'Tao Huang'), 1, words('电工', 'Electrician')),
    row(10, '', words('郑凯', 'Kai Zheng'), 1, words('电工', 'Electrician')),
    row(11, '', words('何平', 'Ping He'), 1, words('班长', 'Crew Leader')),
    row(12, '', words('林晓', 'Xiao Lin'), 1, words('仪表工', 'Instrument Fitter')),
    row(13, '', words('马骏', 'Jun Ma'), 1, words('焊工', 'Welder')),
  ]
}

/**
 * Person and centre count from 1: row(8, 7, 2) puts the seventh person into the second centre. A
 * number beyond either list throws when its id is read.
 */
export const seedMembers = (people: Person[], workCentres: WorkCentre[]): Member[] => {
  const row = (n: number, person: number, workCentre: number, planner = false): Member => ({
    id: id('members', n),
    personId: people[person - 1]!.id,
    workCentreId: workCentres[workCentre - 1]!.id,
    planner,
  })
  // Where a person has several rows, the first one counts for the lookup in on-site.ts, so their
  // order matters. Person 5 holds places 6 and 7, and only the latter is limited to 'LEADER'.
  return [
    row(1, 1, 2),
    row(2, 2, 1, true),
    row(3, 2, 2, true),
    row(4, 2, 3, true),
    row(5, 3, 5),
    row(6, 5, 2),
    { ...row(7, 5, 4), range: 'LEADER' },
    row(8, 7, 2),
    row(9, 8, 2),
    row(10, 9, 3),
    row(11, 10, 3),
    row(12, 1, 4),
    row(13, 11, 4, true),
    row(14, 12, 6),
    row(15, 13, 2),
    row(16, 13, 7),
  ]
}
