// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { session } from '@/core/session'
import { frontPage, registerPages } from '@/runtime/pages'
import { openAppraisal, openSr, openTask, openWo } from './open-record'
import { useSrDetailStore } from './requests/sr-detail'
import { useTaskDetailStore } from './tasks/task-detail'
import { useWoDetailStore } from './tasks/wo-detail'

const description = 'R&D: pump & motor'
/**
 * The ids lie far beyond what a number holds exactly: read as numbers, the ones ending in 3001 and
 * 3002 would both become 9007199254740993024. They must stay strings all the way.
 */
const record = {
  woId: '9007199254740993001',
  woopId: '9007199254740993002',
  woNumber: 'WO-7',
  woDescription: description,
  woAssetId: '5',
  woTypeId: '8',
  professionalClassId: '9',
  woWorkcenterPeopleName: '李伟明',
  tova_meter: '1200',
}
/**
 * Keyed by the last segment of the requested path, upper and lower case included.
 */
const answers: Record<string, unknown> = {
  getWoOperationDetailList: [record],
  GetWoFailuresList: [{ id: '1', assetId: '0' }],
  getInterfaceTempByWoType: {
    fieldRowDTOList: [{ fieldLogo: 'tova_meter', fieldsVisible: '2', fieldsRequired: ',1,', fieldsAvailable: '1,2' }],
  },
}

beforeEach(() => {
  // New stores for each test: the work order test relies on `woId` being empty until something
  // writes it.
  setActivePinia(createPinia())
  session.init('http://host/ierp')
  // The pages are empty, since only the path and query they open with are looked at.
  const load = async () => ({ default: {} })
  registerPages(
    Object.fromEntries(
      [
        'pages/task-detail/view/task-detail',
        'pages/wo-detail/view/wo-detail',
        'pages/sr-detail/view/sr-detail',
        'pages/tova-create/view/create-wo',
        'pages/external-webview/external-webview',
      ].map((path) => [path, { load }]),
    ),
  )
  // A request without an entry in `answers` still succeeds, but without `data`. The address must
  // be absolute, or `new URL` throws.
  vi.stubGlobal('fetch', async (address: string) =>
    Response.json({ success: true, data: answers[new URL(address).pathname.split('/').at(-1)!] }),
  )
})

const shown = () => ({ path: frontPage()?.path.split('/').at(-1), ...frontPage()?.query })

test('A task writes its id and whether it stands for its work order, and opens with its id', async () => {
  const store = useTaskDetailStore()
  // Only 'DRAFT' leads to the form, so a rejected task opens on its own page. An `operable` left
  // out counts as true.
  await openTask({ woopId: '1', woStatus: 'REJECTED' })
  expect([store.woopId, store.currentEditWo, store.operable]).toEqual(['1', false, true])
  expect(shown()).toEqual({ path: 'task-detail', woopId: '1' })
  await openTask({ woopId: '2' }, { operable: false })
  expect(store.operable).toBe(false)
})

// No list at all is treated like several tasks: only a length of exactly 1 opens the task.
test.each([
  [[{ woopId: '3' }], { path: 'task-detail', woopId: '3' }],
  [[{ woopId: '3' }, { woopId: '4' }], { path: 'wo-detail', woId: '7' }],
  [undefined, { path: 'wo-detail', woId: '7' }],
])('A work order with the tasks %j opens %j', async (workOrderOperationDTOList, page) => {
  await openWo({ woId: '7', workOrderOperationDTOList })
  expect(shown()).toEqual(page)
  const single = page.path === 'task-detail'
  // With a single task `openWo` returns before it writes the work order's store, so the id there
  // is still empty.
  expect(useWoDetailStore().woId).toBe(single ? '' : '7')
  if (single) expect(useTaskDetailStore().currentEditWo).toBe(true)
})

test('A service request opens with an id that no number holds', async () => {
  await openSr('9007199254740993003')
  expect(useSrDetailStore().srId).toBe('9007199254740993003')
  expect(shown()).toEqual({ path: 'sr-detail', srId: '9007199254740993003' })
})

test('A draft opens in the creation form with all that was entered', async () => {
  await openTask({ woopId: record.woopId, woStatus: 'DRAFT' })
  // `sourceData` travels in the query as JSON text, so the ampersand in the description must come
  // through whole.
  const { path, isPC, sourceData } = shown() as Record<string, string>
  expect([path, isPC]).toEqual(['create-wo', 'no'])
  const request = JSON.parse(sourceData!) as Record<string, never>
  // Extra keys are ignored, but arrays must match in length, so exactly two extended fields are
  // expected: the template's and one for the description. The fault's asset '0' comes out as the
  // record's '5', and a name of three characters as its last two.
  expect(request).toMatchObject({
    woId: record.woId,
    woopId: record.woopId,
    createWoParam: { billno: 'WO-7', description, assetId: '5', userPicture: '伟明' },
    addressDetail: { address: '', longitude: '' },
    sourceMalfunction: [{ id: '1', assetId: '5' }],
    extendedFields: [
      { fieldLogo: 'tova_meter', value: '1200', fieldVisible: 'Hide', fieldRequired: 'Required', fieldEditable: false },
      { fieldLogo: 'description', value: description, fieldVisible: 'Visible', fieldEditable: true },
    ],
  })
})

test('A draft that comes when the user has gone on to another page does not open over it', async () => {
  // Not awaited, so that the service request opens while the draft is being read; awaiting it
  // afterwards gives a late form the time to show itself.
  const draft = openTask({ woopId: record.woopId, woStatus: 'DRAFT' })
  await openSr('2')
  await draft
  expect(shown()).toEqual({ path: 'sr-detail', srId: '2' })
})

test('A draft that the server no longer has opens nothing', async () => {
  // Gives the check below a page that must stay in front.
  await openSr('1')
  // This outlasts the test, as `beforeEach` does not restore `answers`; tests that need the draft
  // have to stand above.
  answers.getWoOperationDetailList = []
  await openTask({ woopId: '1', woStatus: 'DRAFT' })
  expect(shown().path).toBe('sr-detail')
})

test('An evaluation opens with the ids that there are, each encoded once', async () => {
  await openAppraisal({ appraisalResultsId: 'a&b', woId: '1', woopId: '2', siteId: '0', assetId: '5' })
  const address = new URL(frontPage()!.query.externalUrl!)
  expect(address.pathname).toBe('/tova-appraisal/pages/appraisal/edit-appraisal/')
  // Reading the parameters decodes them once: encoded twice, the id would come back as 'a%26b',
  // and not encoded, as 'a'. A site '0' is sent as empty, while the asset '5' goes through.
  expect(Object.fromEntries(address.searchParams)).toMatchObject({
    appraisalResultsId: 'a&b',
    apiUrl: 'http://host/ierp',
    priceSiteId: '',
    priceAssetId: '5',
  })
})
