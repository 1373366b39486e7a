import { computed, inject, provide, shallowReactive, shallowRef, type InjectionKey } from 'vue'
import { mayGoWithout } from '@/components/capture/unsent'
import { useGaps } from '@/components/common/forms/useGaps'
import { leaveField } from '@/components/common/inputs/leave-field'
import { usePrompt } from '@/components/common/popups/usePrompt'
import { told } from '@/core/http'
import { inLanguage, t } from '@/core/labels'
import { Unsettled } from '@/core/saves'
import { session } from '@/core/session'
import { zonedNow } from '@/core/times'
import { packToast } from '@/core/toast'
import { sending } from '@/core/writes'
import { answersOf, caughtUp, photosTakenBack, type Try } from '@/domain/checks/catching-up'
import { changesOf, hasChanges, hiddenIdsOf, type CheckRecord, type ChecklistRecLine } from '@/domain/checks/changes'
import {
  amend,
  answer,
  createRun,
  keepView,
  readingsCheck,
  remark,
  startRun,
  type CheckItem,
  type CheckRun,
  type LoadedChecks,
} from '@/domain/checks/engine'
import type { CheckGroup } from '@/domain/checks/groups'
import {
  holdsAsset,
  isObjectToSave,
  isSameObject,
  objectFields,
  type Binding,
  type CheckObject,
} from '@/domain/checks/objects'
import { isSame } from '@/domain/own-changes'
import { dashed } from '@/domain/server-time'
import { createTurns } from '@/domain/turns'
import { readFirst } from '@/runtime/holds'
import type { FileReference } from '@/services/capture/attachment-service'
import { useItemPhotos } from './photos'

/** Where a group's items come from and where its answers go. A failure has been told to the user, and rejects. */
export interface CheckSource {
  load(): Promise<LoadedChecks>
  /**
   * The items and the group's object as they are stored now: a save lays over them only what the user has changed. A
   * source without it sees to that by itself.
   */
  readNow?: () => Promise<Pick<LoadedChecks, 'tree'> & { object?: CheckObject | null }>
  /** A save begins with the tap, and is over before a mask could show. */
  savesAtOnce?: boolean
  /** False when it was turned down without a word. The working tree is for a source that keeps more than a server. */
  saveAnswers(record: CheckRecord, run: CheckRun): Promise<boolean>
  /** Follows answers that were taken. */
  saveRest(hiddenIds: string[], removedPhotos: FileReference[]): Promise<void>
}

/** What the screens offer beside the answers; what is missing here, they leave out. */
export interface CheckAbilities {
  /** Lets the user pick in place of an object; the choice comes back by `take`. */
  pickObject(current: CheckObject, take: (object: CheckObject) => void): void
  /** Finds the group's object by a code that is scanned, or typed. */
  findObject?(way: 'scan' | 'type'): void
  photos?: boolean
  /** Sensors, the scanner and the map. */
  devices?: boolean
  insertItem?(below?: CheckItem): void
  followUp?(item: CheckItem): void
  deleteGroup?(): void
}

interface Setting {
  group: CheckGroup
  binding: Binding
  editable: boolean
  abnormalOnly: boolean
  source: CheckSource
  abilities: CheckAbilities
  /** The header tells how many items there are, in place of how many are left. */
  showsTotal?: boolean
  /** Changes of earlier saves still wait to be sent, and may be confirmed again. */
  hasQueuedChanges?: boolean
}

/** One group on its page, from loading to saving. */
const createEditor = (setting: Setting) => {
  const { group, binding, editable, abnormalOnly, source, abilities, showsTotal, hasQueuedChanges } = setting
  const { tell } = usePrompt()
  const { passes } = useGaps()
  const state = shallowRef<'loading' | 'ready' | 'failed'>('loading')
  const run = shallowRef<CheckRun>()
  const photos = useItemPhotos((item, photos) => amend(run.value!, item, { photos }))

  let rules: Omit<LoadedChecks, 'tree'>
  const storedObject = shallowRef(group.assetSearchPageResultDTO)
  const objectFrom = (stored?: CheckObject | null): CheckObject => stored ?? binding.taskObject ?? {}
  const object = shallowRef(objectFrom(storedObject.value))

  /** Text stands in a field that the user has not left yet. */
  const typing = shallowRef(false)
  /** A save has left the user on the page: he may still confirm, whatever he changes. */
  const savedHere = shallowRef(false)
  /** The answers of a save were taken, its second step was not. */
  const halfSaved = shallowRef(false)
  /** The tries that got no answer: each may be stored, also what the user has since changed back. */
  const tries = shallowRef<(Try & { object: CheckObject })[]>([])

  const isUnderWay = () => typing.value || halfSaved.value || tries.value.length > 0 || photos.removed.value.length > 0

  const hasToSend = computed(
    () =>
      editable &&
      state.value === 'ready' &&
      (isUnderWay() || hasChanges(run.value!) || isObjectToSave(binding.range, object.value, storedObject.value ?? {})),
  )

  const isChosen = (one: CheckObject) => !isSameObject(binding.range, one, objectFrom(storedObject.value))

  /** Changes of the items that going back doesn't lose: defaults, which come again, and what is stored by now. */
  let safe: ChecklistRecLine[] = []

  /** Who goes back now loses something that he has entered. */
  const hasEntries = () =>
    state.value === 'ready' &&
    (isUnderWay() ||
      isChosen(object.value) ||
      !isSame(changesOf(run.value!), safe) ||
      photos.unsentIn(run.value!.tree).length > 0)

  const loads = createTurns()
  const show = (loaded: LoadedChecks, inPlace: boolean) => {
    const next = createRun(loaded, { editable, taskObject: binding.taskObject, observe: shallowReactive })
    if (run.value && (inPlace || halfSaved.value)) keepView(next, run.value)
    startRun(next, editable && !savedHere.value)
    safe = changesOf(next)
    if (!halfSaved.value) photos.forget()
    run.value = next
    tries.value = []
    rules = loaded
    typing.value = false
    state.value = 'ready'
    if (next.hasBrokenRules && !inPlace)
      packToast({ title: inLanguage('部分检查规则无法识别，已跳过', 'Some rules could not be read and are skipped') })
  }

  /** `inPlace` keeps the screen as it stands until the new tree is there. */
  const load = async (inPlace = false) => {
    const isLatest = loads.begin()
    if (!inPlace) state.value = 'loading'
    const loaded = await source.load().catch(told)
    if (!isLatest()) return
    if (loaded) show(loaded, inPlace)
    else state.value = 'failed'
  }

  /** What the user has before him, and what becomes of it with what others have saved since. */
  const catchUp = async () => {
    const own = run.value!
    if (!source.readNow) return { own, now: own, about: object.value }
    const { tree, object: stored } = await readFirst(source.readNow)
    const objects = [object.value, ...tries.value.map((one) => one.object)]
    return {
      own,
      now: caughtUp(own, { ...rules, tree }, binding.taskObject, tries.value),
      about: objects.some(isChosen) ? object.value : objectFrom(stored),
    }
  }

  const sendAnswers = async ({ own, now, about }: Awaited<ReturnType<typeof catchUp>>) => {
    const { woId, woopId, woChecklistGroupId } = group
    const accepted = await source.saveAnswers(
      {
        recordTime: zonedNow().format(dashed.second),
        recordUserId: session.user()?.id,
        woId,
        woopId,
        checklistRecLines: changesOf(own, now),
        trigger: now.triggers,
        woChecklistGroupId,
        ...objectFields(binding.range, about),
      },
      now,
    )
    if (!accepted) packToast({ title: t('LBL_MSG_SAVING_FAILED') })
    return accepted
  }

  /**
   * True when all was saved. Whoever stays on the page after answers were taken goes on from what is stored now, so that
   * nothing is sent, and no photo linked, a second time.
   */
  const save = async (stay: boolean) => {
    // What is typed counts once its field is left.
    leaveField()
    if (!(await passes(run.value!, [readingsCheck]))) return false
    if (!(await mayGoWithout(photos.unsentIn(run.value!.tree)))) return false
    const work = async () => {
      const visit = await catchUp().catch(told)
      if (!visit) return false
      const accepted = await sendAnswers(visit).catch((failure: unknown) => {
        if (failure instanceof Unsettled)
          tries.value = [...tries.value, { answers: answersOf(visit.own), object: object.value }]
        return told(failure)
      })
      if (!accepted) return false
      storedObject.value = object.value = visit.about
      safe = changesOf(visit.own)
      savedHere.value = true
      photos.removed.value = [...photos.removed.value, ...photosTakenBack(tries.value, visit.now)]
      const rest = source.saveRest(hiddenIdsOf(visit.now), photos.removed.value)
      const whole = await rest.then(() => true, told)
      halfSaved.value = !whole
      if (stay || !whole) await load(true)
      return !!whole
    }
    return source.savesAtOnce ? work() : sending(work, t('LBL_SAVING'))
  }

  const chooseSlot = (item: CheckItem, at: number) =>
    abilities.pickObject(item.answer.slots[at]!, (chosen) => {
      const { slots } = item.answer
      if (!holdsAsset(slots, chosen)) return amend(run.value!, item, { slots: slots.with(at, chosen) })
      const content = '该设备已绑定,不可重复添加'
      void tell({ topicon: 'alert', title: '请重新选择', content, confirmText: t('LBL_CONFIRM') })
    })

  return {
    ...{ group, binding, editable, abnormalOnly, abilities, state, run, object, typing, photos, hasToSend },
    showsTotal,
    savesAtOnce: source.savesAtOnce,
    mayChooseObjects: editable && !binding.lockAsset,
    maySubmit: computed(() => hasToSend.value || savedHere.value || !!hasQueuedChanges),
    load,
    hasEntries,
    save,
    chooseSlot,
    answer: (item: CheckItem, value: string, entry: number) => answer(run.value!, item, value, entry),
    remark: (item: CheckItem, more: Parameters<typeof remark>[2]) => remark(run.value!, item, more),
    amend: (item: CheckItem, more: Parameters<typeof amend>[2]) => amend(run.value!, item, more),
  }
}

type Editor = ReturnType<typeof createEditor>
const editorKey: InjectionKey<Editor> = Symbol('check editor')

/** For the page: makes the editor that `CheckEditor` draws, and begins to load. */
export const provideCheckEditor = (setting: Setting) => {
  const editor = createEditor(setting)
  provide(editorKey, editor)
  void editor.load()
  return editor
}

export const useCheckEditor = () => inject(editorKey)!
