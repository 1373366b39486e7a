import { shallowReactive, shallowRef } from 'vue'
import { storage } from '@/runtime/storage'

const isOn = (key: string) => storage.get(key) !== false && storage.get(key) !== 'false'

/** Switches of the setup page that views follow at once; only a stored false turns one off. */
export const is99 = shallowReactive({ value: true })
export const hideNoStockFlag = shallowReactive({ value: true })

export const restoreSwitches = () => {
  is99.value = isOn('is99')
  hideNoStockFlag.value = isOn('hideNoStockFlag')
}

/** The controls' desktop layout, for the host's frame. It is set at the start; the phone's is narrow. */
export const isPC = shallowRef(false)

/** The host has opened the wide page of a task. */
export const wideMode = shallowRef(false)

/** The host's page that has opened the app, which the server's web pages are told; empty on a phone. */
export const sourcePage = shallowRef('')
