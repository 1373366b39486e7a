/*
 * Turns a fixed table of modules into the app entries that a user's record carries. The entries
 * are the same for everybody apart from the language of their names; the user's rights are not
 * applied here but travel beside them in `userAccessInfo`.
 */
import type { Person } from '../../data/people/people'
import { words, type Words } from '../../data/values'

interface Module {
  code: string
  name: Words
  /** The create menu offers it too. */
  create?: boolean
  /**
   * Sent as `cosmosCode.number`, which is an empty string for a module without a form.
   */
  form?: string
}

/**
 * The order counts: the position gives `seq`, from 1 for SR, so an entry put in between renumbers
 * those after it.
 */
const modules: Module[] = [
  { code: 'SR', name: words('服务申请', 'Service Requests'), create: true, form: 'tova_servicerequest' },
  { code: 'WO_MAINT', name: words('工作单', 'Work Orders'), create: true, form: 'tova_workorders' },
  { code: 'WO_ASSEMBLE', name: words('装配单', 'Installation Orders'), create: true, form: 'tova_assembleorders' },
  { code: 'ASSET', name: words('设备/资产', 'Equipment/Assets') },
  { code: 'INV_TRANSREQ', name: words('借用管理', 'Stock Loans') },
  { code: 'KB_ARTICAL', name: words('知识文章', 'Knowledge Base') },
  { code: 'LEADS', name: words('线索', 'Leads'), create: true },
  { code: 'OPPORTUNITY', name: words('商机管理', 'Opportunities'), create: true },
  { code: 'CONTACTS', name: words('联系人', 'Contacts'), create: true },
  { code: 'MARKETING', name: words('营销活动', 'Marketing'), create: true },
  { code: 'ACCOUNTS', name: words('客户', 'Accounts'), create: true },
  { code: 'OFFLINE_MODE', name: words('离线模式', 'Offline Mode') },
]

/** The modules that the company offers on phones; each user sees those that the user's rights open. */
export const launcherOf = ({ language }: Person) =>
  modules.map(({ code, name, create = false, form = '' }, n) => ({
    appCode: code,
    baseApp: code,
    appName: name[language],
    seq: n + 1,
    visible: true,
    myVisable: true,
    homeVisable: create,
    defWoType: [],
    cosmosCode: { number: form },
  }))
