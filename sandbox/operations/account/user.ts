/*
 * Builds the record of the signed-in user and takes changes to that user's settings and phones.
 * The record joins the person with departments, work-centre places, rights and launcher entries,
 * and is put together anew on each read. The settings operation writes straight to the same person
 * object, so the next read already shows names and formats as changed. Phones are kept apart, in
 * the data's `devices` map.
 */
import type { Data } from '../../data'
import type { Person } from '../../data/people/people'
import { text } from '../../data/texts'
import { timeZones } from '../../data/timeZones'
import { Refusal } from '../../envelope'
import { get, post, type Call } from '../../operation'
import { launcherOf } from './launcher'

/** Who has no place in a work centre has no list either. */
const workcenters = ({ members, workCentres, sites, storerooms }: Data, user: Person) => {
  // One row for each membership, so a user with places in two work centres gets two rows.
  const places = members
    .filter(({ personId }) => personId === user.id)
    .map((member) => {
      // A membership must point to an existing work centre, and that centre to an existing site;
      // otherwise reading their members below throws and the whole user record fails.
      const centre = workCentres.find(({ id }) => id === member.workCentreId)!
      const site = sites.find(({ id }) => id === centre.siteId)!
      // A range set on the membership wins; without one a planner gets ALL and anybody else SELF.
      // `hasSubWorkCenter` is worked out by looking for a centre that names this one as its
      // parent.
      return {
        sitp_id: site.id,
        sitp_name: site.name[user.language],
        workcenterId: centre.id,
        workcenterName: centre.name[user.language],
        workcenterPeopleId: member.id,
        workcenterPeopleName: user.name[user.language],
        workCenterParentId: centre.parentId,
        hasSubWorkCenter: workCentres.some(({ parentId }) => parentId === centre.id),
        hasWorkCenterPeople: true,
        workCenterDispatch: member.planner,
        dispatchRange: member.range ?? (member.planner ? 'ALL' : 'SELF'),
        planerFlag: member.planner,
        wo_access: 'Y',
        wo_access_number: member.planner ? 'GLOBAL_MGMT' : 'SELF',
        srAccess: centre.kind === 'SERVICE' ? 'ALL' : 'PRINCIPAL',
        tova_type: centre.kind,
        locations: storerooms.filter((each) => each.workCentreId === centre.id).map(({ id }) => ({ warehouseId: id })),
      }
    })
  return places.length ? places : null
}

/**
 * `newInv`, `isOpenInv` and the form of `workorder_plan` all hang on the same list,
 * `newInventoryUsers`, so they switch together for a user. A user without a picture gets no
 * attachment address, and one whose department is not found gets null as its name and an empty
 * `entryentity`. The watermark shows only the last four characters of the phone number.
 */
const record = ({ data, user, origin, centre }: Call) => ({
  id: user.id,
  number: user.number,
  name: user.name,
  phone: user.phone,
  email: user.email,
  avatarUrl: '',
  picturefield: user.picture && `${origin}${centre.path}/attachment/${user.picture}`,
  external: user.external,
  entryentity: data.departments
    .filter(({ id }) => id === user.departmentId)
    .map(({ id, name }) => ({ dpt: { id, name }, position: user.position })),
  workcenters: workcenters(data, user),
  userAccessInfo: Object.entries(user.rights).map(([appCode, permission]) => ({ appCode, permission })),
  configEntry: launcherOf(user),
  main_department_id: user.departmentId,
  main_department_name: data.departments.find(({ id }) => id === user.departmentId)?.name ?? null,
  srcreater_default: true,
  newInv: data.newInventoryUsers.includes(user.id),
  isOpenInv: data.newInventoryUsers.includes(user.id),
  map_engine: 'NONE',
  // Every kind of plan is open to all, which a server may say in either way.
  workorder_plan: data.newInventoryUsers.includes(user.id) ? [] : '',
  userLang: user.language,
  userTimezoneNumber: user.timeZone,
  userDateFormat: user.dateFormat,
  userTimeFormat: user.timeFormat,
  asset_icon: 'icon-asset',
  scanRules: [
    { prefix: 'TAG:', suffix_flag: false, suffix: '', fixed_len: false, length: 0 },
    { prefix: 'TAG:OLD:', suffix_flag: true, suffix: '#', fixed_len: false, length: 0 },
  ],
  fromalbumFlag: true,
  woCmpConfirm: false,
  updateFlag: '',
  version: '',
  standardUrl: '',
  srSelectWc: 'SITE',
  woSelectWc: 'SITE',
  limit_inprg_woop: 8,
  watermark_flag: true,
  watermark_time: true,
  watermark_loc: true,
  watermark_title: text('澄川制造', 'Clearbrook Works'),
  watermark_posn: 'LEFT_DOWN',
  watermarkDTO: {
    watermarkText: `${user.name[user.language]} ${user.phone.slice(-4)}`,
    color: '#ccc',
    fontsize: '24px',
    globalAlpha: 30,
  },
})

/**
 * What a phone may send to change the settings; any member can be missing.
 */
interface Preferences {
  inteUserTimezone: string
  inteUserLang: Person['language']
  userDateFormat: string
  userTimeFormat: string
}

/** A phone that gets the user's push messages until the user signs out on it. */
interface Device {
  device: string
  userId: string
  type: 'login' | 'logout'
}

const area = 'tova_assets'

/** Who is signed in, and how that person wants to see dates and texts. */
export const operations = [
  get(area, 'getUserInfo', [], record),

  post<Preferences>(area, 'putUserTimezoneAndLang', ({ user, sent }) => {
    // The value sent is a key of the `timeZones` table, not the zone itself. A missing or unknown
    // key leaves the user's zone as it is.
    user.timeZone = timeZones[sent.inteUserTimezone ?? ''] ?? user.timeZone
    // Anything other than en_US becomes zh_CN, a missing value included.
    user.language = sent.inteUserLang === 'en_US' ? 'en_US' : 'zh_CN'
    // Only a missing or null format keeps the old one; an empty string would be stored.
    user.dateFormat = sent.userDateFormat ?? user.dateFormat
    user.timeFormat = sent.userTimeFormat ?? user.timeFormat
  }),

  post<Device>('tova_setup', 'postSaveMDeviceUsers', ({ data, user, sent }) => {
    // A phone without a push service has nothing to sign off, and signs out all the same.
    if (!sent.userId || (!sent.device && sent.type !== 'logout'))
      throw new Refusal('设备登记信息不完整', 'The phone or its user is not named')
    // The map goes from phone to user, so a login on a phone that another user had moves it to the
    // new one. The id stored is that of the caller; the `userId` sent is only checked for being
    // there.
    if (sent.type === 'logout') data.devices.delete(sent.device ?? '')
    else data.devices.set(sent.device ?? '', user.id)
  }),
]
