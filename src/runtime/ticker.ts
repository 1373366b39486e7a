import { computed, onScopeDispose, readonly, shallowRef, watch } from 'vue'
import { appFront, frontPage, usePage } from './pages'

const second = 1000
const minute = 60 * second
const listeners = new Set<() => void>()
let timer: ReturnType<typeof setInterval> | undefined

const tick = () => [...listeners].forEach((listener) => listener())

const listen = (listener: () => void) => {
  listeners.add(listener)
  timer ??= setInterval(tick, second)
}

const leave = (listener: () => void) => {
  listeners.delete(listener)
  if (listeners.size) return
  clearInterval(timer)
  timer = undefined
}

/**
 * The present moment as Date.now() tells it, for everything that shows passing time. It moves on each second, in step
 * for all who listen, and stands still while `running` says no or the page is out of sight.
 */
export const useNow = (running: (now: number) => boolean = () => true) => {
  const page = usePage()
  const now = shallowRef(Date.now())
  const listener = () => (now.value = Date.now())
  const listening = computed(() => appFront.value && page === frontPage() && running(now.value))

  watch(
    listening,
    (on) => {
      if (!on) return leave(listener)
      listener()
      listen(listener)
    },
    { immediate: true },
  )
  onScopeDispose(() => leave(listener))
  return readonly(now)
}

const minutes = shallowRef(0)
const passMinute = () => void minutes.value++
setInterval(passMinute, minute)
watch(appFront, passMinute, { flush: 'sync' })

/**
 * The present moment as Date.now() tells it, for what tells a time by the day or by its distance from now: a text or a
 * value that is worked out from it for the screen follows by the minute, and at once when the app comes back.
 */
export const presentMoment = () => {
  void minutes.value
  return Date.now()
}
