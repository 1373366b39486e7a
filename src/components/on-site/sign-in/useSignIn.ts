import { reactive } from 'vue'
import { createSteps } from '@/core/writes'
import type { LabourTimes } from '@/domain/on-site/labour'
import {
  signWays,
  type PositionReport,
  type RoutePointOption,
  type SignCode,
  type SignInPhoto,
} from '@/domain/on-site/sign-in'
import { sentSecond } from '@/domain/server-time'
import { linkSignInPhotos, postSignInSave } from '@/services/on-site/sign-ins'

const noProofs = () => ({
  photos: [] as SignInPhoto[],
  /** The mark that the last code named, or whether it was a foreign one. */
  scanResult: '',
  foreignCode: false,
  position: { readyFlag: false, address: '' } as PositionReport,
  /** The last position that was found: a search that is still running takes nothing back. */
  place: undefined as PositionReport | undefined,
})

/** What belongs to every sign-in of one save. */
interface Occasion {
  woopId: string
  seq: number
  point?: RoutePointOption
  times?: LabourTimes
}

/** The proofs that the user has collected, and their way to the server, where none arrives twice. */
export const useSignIn = () => {
  const proofs = reactive(noProofs())
  const steps = createSteps()
  const linked = new Set<string>()

  const savePhotos = async (save: () => ReturnType<typeof postSignInSave>) => {
    const { data } = await save()
    const fresh = proofs.photos.filter(({ url }) => !linked.has(url))
    if (fresh.length) await linkSignInPhotos(data.id, fresh)
    fresh.forEach(({ url }) => linked.add(url))
  }

  /** The server has it all, or it no longer counts: the next save begins anew. */
  const forget = () => {
    steps.forget()
    linked.clear()
  }

  return {
    proofs,
    steps,
    forget,

    clear() {
      Object.assign(proofs, noProofs())
      forget()
    },

    /** One request after the other; the safety confirmation is not sent. */
    async save(done: Partial<Record<SignCode, string>>, { woopId, seq, point, times }: Occasion) {
      const shared = { seq, ...point, ...(times && { createTime: sentSecond(times.startTime) }) }
      const save = (type: SignCode, proof = {}) =>
        steps.step(
          signWays.find(({ code }) => code === type)!.name,
          () => postSignInSave(woopId, { type, ...shared, ...proof }),
          { key: type },
        )

      const { photos, scanResult, place } = proofs
      if (done.PHOTO && photos.length) await savePhotos(() => save('PHOTO'))
      if (done.SCAN && scanResult) await save('SCAN', { scanResult })
      if (done.POSITION && place) {
        const mapLocation = { mapTypes: 'Gaode', mapLat: place.lat, mapLng: place.lng, description: place.address }
        await save('POSITION', { mapLocation })
      }
    },
  }
}
