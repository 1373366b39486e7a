/*
 * Stores work orders with nearly every field filled, opens them again and compares everything kept
 * of them before and after. wholeRepair prepares the input, putAside saves it as a draft, and
 * reopen and removePhoto work on it again, while booksOf takes the snapshots. A snapshot must be
 * taken after the last direct change that the comparison is to include. The helpers find the order
 * by its name 夜班漏水, so a test may hold just one of that name.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { photo, pick } from '../capture/attachments'
import { located, press } from '../steps'
import { atRest, openApp, sandbox } from '../support'
import { front, openForm, ownRepair, recordWork } from './form'

/** All that the books hold of a work order. */
const booksOf = async (woId: string) => {
  // The task is read first because tools are filed under the task's id, whereas the other lines
  // hang on the order.
  const [task] = await sandbox.rows('tasks', { woId })
  const taskId = task!.id
  // The order of these queries must match the names unpacked from lines below; swapping two would
  // compare the wrong tables under each name.
  const [order, ...lines] = await Promise.all([
    sandbox.rows('workOrders', { id: woId }),
    sandbox.rows('faults', { woId }),
    sandbox.rows('demands', { woId }),
    sandbox.rows('materialReturns', { woId }),
    sandbox.rows('costs', { woId }),
    sandbox.rows('tools', { taskId }),
    sandbox.rows('fileLinks', { pkId: woId }),
  ])
  const [faults, demands, returns, costs, tools, files] = lines
  return { order: order[0]!, task: task!, faults, demands, returns, costs, tools, files }
}

/** A repair that has a value wherever the form takes one. */
const wholeRepair = async (plan: object) => {
  const files = { show_form: 'PICTURE,', required_flag: 0, qty_ctl: 'NONE' }
  // Done before the form opens, since these rules decide which fields the type takes. The two
  // photo classes belong to different stages, CREATE and FINISH.
  await sandbox.change(
    'workOrderTypes',
    { number: 'REPAIR' },
    {
      rules: {
        professionalConfig: 'REQUIRED',
        customerConfig: 'NOT_REQUIRED',
        addressConfig: 'NOT_REQUIRED',
        project_config: 'NOT_REQUIRED',
        wotype_att_class: [
          { ...files, att_type_id: '11', att_type_name: '报修照片', show_node: 'CREATE' },
          { ...files, att_type_id: '12', att_type_name: '完工照片', show_node: 'FINISH' },
        ],
      },
    },
  )
  const { createWoParam } = await ownRepair()
  const { id: assetId, locationId } = await sandbox.row('assets', { number: 'A-2004' })
  const customer = await sandbox.row('customers', { number: 'C0001' })
  const [projectTask] = await sandbox.rows('projectTasks')
  // An activity is good only for the assets it lists, so one is sought that includes the asset of
  // this order.
  const activity = (await sandbox.rows('standardActivities')).find(({ assetIds }) => assetIds.includes(assetId))!
  const [part] = await sandbox.rows('failureNodes')
  const { id: projectId, number, name } = await sandbox.row('projects', { id: projectTask!.projectId })
  // Later keys win: the asset given here replaces the one from ownRepair, and the plan, spread
  // last, can override anything before it.
  return {
    createWoParam: {
      ...createWoParam,
      name: '夜班漏水',
      description: '地面有水',
      assetId,
      locationId,
      managementClassId: (await sandbox.rows('classes')).at(-1)!.id,
      userOrgId: customer.id,
      userOrgName: customer.name.zh_CN,
      contacts: '门卫',
      contactMobile: '13900000000',
      contactOther: '值班室 8021',
      projectId,
      projectTaskId: projectTask!.id,
      actId: activity.id,
      warranty: 'yes',
      failureTime: '2026-03-04 05:06:07',
      needShut: 1,
      downtimeStart: '2026-03-04 06:00:00',
      extFieldList: [{ fieldKey: 'tova_ext_project', id: projectId, name: name.zh_CN, number }],
      ...plan,
    },
    addressDetail: {
      countryName: '中国',
      provinceName: '湖南省',
      cityName: '长沙市',
      address: '澄川路 9 号',
      addressDesc: '二楼',
    },
    sourceMalfunction: [
      { partId: part!.id, bomId: '1', bomName: '泵 / 轴承', description: '滴漏', duty: '甲班', assetId },
    ],
  }
}

/**
 * Gives every attachment panel on the front page a photo and saves a draft. The id is looked up by
 * name, as the page does not hand it over.
 */
const putAside = async (page: Page) => {
  for (const panel of await front(page).locator('.tova-attachment').all()) {
    await pick(panel, await photo(page, 'pump.jpg'))
    await atRest(page)
  }
  await press(page, '存为草稿', '确定', '确定')
  return (await sandbox.row('workOrders', { name: '夜班漏水' })).id
}

/**
 * The title appears before all values are loaded, so it also waits for the page to rest; saving
 * earlier could store half a form.
 */
const reopen = async (page: Page) => {
  await page.getByRole('link').filter({ hasText: '夜班漏水' }).first().tap()
  await page.getByText('编辑工作单').waitFor()
  await atRest(page)
}

/**
 * Takes out the first tile, which is why the comparisons expect the files without their first
 * entry.
 */
const removePhoto = async (page: Page) => {
  await front(page).locator('.tile').getByLabel('remove').first().tap()
  await atRest(page)
  await press(page, '确定')
}

const atOnce = { skdStatus: 'ASAP', durationSchedualed: 3, durationUom: 'HOUR' }
const later = { schedualedStart: '2027-03-04 08:00:00', schedualedFinish: '2027-03-06 08:00:00' }
const before = { schedualedStart: '2026-03-04 08:00:00', schedualedFinish: '2026-03-04 10:00:00' }

test.each<[string, object]>([
  ['work at once', atOnce],
  ['planned work', { skdStatus: 'FIXED', durationSchedualed: 2, durationUom: 'DAY', ...later }],
  ['finished work', { ...atOnce, onlyRecorded: 'true', ...before }],
])('A draft of %s, opened and saved, differs in nothing but what was changed', async (_, plan) => {
  const page = await openForm({ sourceData: await wholeRepair(plan) }, located)
  await front(page).getByLabel('运行小时数').fill('1200')
  if ('onlyRecorded' in plan) await recordWork(page)
  const id = await putAside(page)
  // The form was not given this time, so it is written straight into the store. A later save of
  // the draft has to leave it as it is.
  if ('onlyRecorded' in plan) await sandbox.change('workOrders', { id }, { downtimeFinish: '2026-03-04 09:30:00' })
  const books = await booksOf(id)

  await reopen(page)
  await press(page, '存为草稿', '确定', '确定')
  // Saved without a touch, the order must equal its snapshot in every table, including the ids of
  // its lines.
  expect(await booksOf(id)).toEqual(books)
  await reopen(page)
  await front(page).getByLabel('详细描述').fill('地面已干')
  await removePhoto(page)
  await press(page, '存为草稿', '确定', '确定')
  const order = { ...books.order, description: '地面已干' }
  // Of the second round only the description and the removed photo may show; everything else is
  // still held against the first snapshot.
  expect(await booksOf(id)).toEqual({ ...books, order, files: books.files.slice(1) })
})

test('A rejected order goes out as it was, without the photo that was taken out of it', async () => {
  const page = await openForm({ sourceData: await wholeRepair(atOnce) }, located)
  await front(page).getByLabel('运行小时数').fill('1200')
  const id = await putAside(page)
  const [shown] = await sandbox.rows('fileLinks', { pkId: id })
  // A second link to the same photo, filed under the class of the FINISH stage. Removing the photo
  // of the CREATE stage must leave this one in the books.
  await sandbox.add('fileLinks', { ...shown!, uid: 'of-a-later-stage', attTypeId: '12' })
  const books = await booksOf(id)
  // Order and task are rejected after the snapshot, so the expected state is the snapshot with
  // both statuses replaced by APPROVED.
  await sandbox.change('workOrders', { id }, { status: 'REJECTED' })
  await sandbox.change('tasks', { woId: id }, { status: 'REJECTED' })
  const { page: again } = await openApp({
    as: 'tech',
    at: '/pages/task-detail/view/task-detail',
    query: { woopId: books.task.id },
  })
  await press(again, '更改信息')
  await again.getByText('编辑工作单').waitFor()
  await atRest(again)
  await removePhoto(again)
  await press(again, '确认提交', '暂不开始')
  const approved = { status: 'APPROVED' }
  // Extra properties in the objects are tolerated here, but arrays must agree in length, so a lost
  // or doubled line still fails.
  expect(await booksOf(id)).toMatchObject({
    ...books,
    order: { ...books.order, ...approved },
    task: { ...books.task, ...approved },
    files: books.files.slice(1),
  })
})
