import { getCurrentScope, shallowReactive, shallowRef } from 'vue'
import { clockAt } from '@/core/clock'
import { dateFilter } from '@/core/formats'
import { told } from '@/core/http'
import { fileUrlWithToken } from '@/core/web-address'
import { captureProfiles } from '@/domain/capture/capture-profiles'
import { photoForm } from '@/domain/checks/changes'
import type { CheckItem, NewPhoto } from '@/domain/checks/engine'
import { hasId } from '@/domain/ids'
import type { Picture } from '@/runtime/device/viewer'
import type { FileReference } from '@/services/capture/attachment-service'
import { getItemPhotos, type StoredPhoto } from '@/services/checks/checks'
import { useCapture, type Upload } from '../../capture/useCapture'

/** Some servers send a timestamp. */
const dateOf = (time: StoredPhoto['lastModified']) =>
  dateFilter(
    typeof time === 'number' ? clockAt(time).toISOString().slice(0, 19).replace('T', ' ') : time,
    'YearMonthDay',
  )

/** The photos of a group's items. They belong to the editor, so they outlast whatever folds or hides their item. */
export const useItemPhotos = (keep: (item: CheckItem, photos: readonly NewPhoto[]) => void) => {
  const scope = getCurrentScope()!
  const captures = new WeakMap<CheckItem, ReturnType<typeof useCapture>>()
  const stored = shallowReactive(new Map<CheckItem, readonly StoredPhoto[]>())
  /** Stored photos that go with the next save. */
  const removed = shallowRef<FileReference[]>([])

  const unsentIn = (level: readonly CheckItem[]): readonly Upload[] =>
    level.flatMap((item) => [...(captures.get(item)?.uploads.value ?? []), ...unsentIn(item.children)])

  const isKept = ({ uid }: StoredPhoto) => !removed.value.some(({ fileUid }) => fileUid === uid)

  return {
    removed,
    unsentIn,
    forget: () => void (removed.value = []),

    captureOf(item: CheckItem) {
      const add = (photo: NewPhoto) => keep(item, [...item.answer.photos, photo])
      if (!captures.has(item))
        captures.set(
          item,
          scope.run(() => useCapture(captureProfiles.checkItem, add))!,
        )
      return captures.get(item)!
    },

    /** Asks once for the stored photos of an item; after a failure, the next call asks again. */
    async fetch(item: CheckItem) {
      const pkId = item.node.checklistRecLineId
      if (!hasId(pkId) || stored.has(item)) return
      stored.set(item, [])
      const answer = await getItemPhotos(pkId).catch(told)
      if (answer) stored.set(item, answer.data ?? [])
      else stored.delete(item)
    },

    of: (item: CheckItem): (Picture & { uid: string })[] => [
      ...(stored.get(item) ?? []).filter(isKept).map(({ uid, name, url, lastModified }) => ({
        uid,
        name,
        url: fileUrlWithToken(url),
        date: dateOf(lastModified),
      })),
      ...item.answer.photos.map(({ uid, name, copy }) => ({ uid, name, url: copy })),
    ],

    remove(item: CheckItem, uid: string) {
      const others = item.answer.photos.filter((photo) => photo.uid !== uid)
      if (others.length < item.answer.photos.length) return keep(item, others)
      removed.value = [...removed.value, { formMark: photoForm, pkId: item.node.checklistRecLineId!, fileUid: uid }]
    },
  }
}
