import { readonly, shallowRef } from 'vue'
import { closeMedia, openMedia } from './media'

/** A voice note being recorded. */
export interface Recording {
  /** Ends it and answers the MP3 file. */
  finish(): Promise<Blob>
  /** Ends it and forgets it. */
  drop(): void
}

const running = shallowRef(false)
/** Some browsers don't report a permission that was granted for this time only, or report none at all. */
let allowed = false

const loadEncoder = () => import('./mp3')

/** The smallest WebAssembly module with a SIMD type. */
const simdModule = [0, 0x61, 0x73, 0x6d, 1, 0, 0, 0, 1, 5, 1, 0x60, 0, 1, 0x7b]

/** The one recorder of the app. */
export const recorder = {
  running: readonly(running),

  /** The encoder needs WebAssembly SIMD, which iOS has from 16.4 on. */
  canEncode: () => WebAssembly.validate(new Uint8Array(simdModule)),

  /** Whether the app may listen; "ask" until the user has been asked, "missing" without a microphone. */
  async permission(): Promise<'granted' | 'ask' | 'refused' | 'missing'> {
    if (!navigator.mediaDevices) return 'missing'
    const devices = await navigator.mediaDevices.enumerateDevices()
    if (!devices.some(({ kind }) => kind === 'audioinput')) return 'missing'
    if (allowed) return 'granted'
    const answer = await navigator.permissions?.query({ name: 'microphone' }).catch(() => undefined)
    return answer?.state === 'granted' ? 'granted' : answer?.state === 'denied' ? 'refused' : 'ask'
  },

  /** Has the browser ask the user for the microphone. */
  async ask() {
    closeMedia(await openMedia({ audio: true }))
    allowed = true
  },

  /** Preloads the encoder. */
  prepare: () => void loadEncoder().catch(() => {}),

  /** Resolves when the microphone listens. Playing notes fall silent. */
  async start(): Promise<Recording> {
    player.stop()
    running.value = true
    let stream: MediaStream | undefined
    const end = () => {
      running.value = false
      if (stream) closeMedia(stream)
    }
    try {
      const { encodeMp3 } = await loadEncoder()
      stream = await openMedia({ audio: { channelCount: 1 } })
      const file = await encodeMp3(stream.getAudioTracks()[0]!)
      return {
        finish: () => file.finish().finally(end),
        drop: () => void file.drop().finally(end),
      }
    } catch (error) {
      end()
      throw error
    }
  },
}

const playing = shallowRef<string>()
const seconds = shallowRef(0)
let audio: HTMLAudioElement | undefined

/** The one player of the app: a note that starts ends the one before. */
export const player = {
  /** The name under which the present note was started. */
  playing: readonly(playing),
  /** How much of it has been heard. */
  seconds: readonly(seconds),

  play(name: string, address: string) {
    player.stop()
    const mine = new Audio(address)
    const isOn = () => audio === mine
    audio = mine
    playing.value = name
    mine.addEventListener('timeupdate', () => isOn() && (seconds.value = mine.currentTime))
    mine.addEventListener('ended', () => isOn() && player.stop())
    return mine.play().catch((error: unknown) => {
      // Stopped before it began.
      if (!isOn()) return
      player.stop()
      throw error
    })
  },

  stop() {
    audio?.pause()
    audio = undefined
    playing.value = undefined
    seconds.value = 0
  },
}
