import { inject, onScopeDispose, provide, type InjectionKey, type Ref } from 'vue'
import { showModal } from '@/runtime/dialogs'
import type { Upload } from './useCapture'
import { captureWords } from './words'

/** For a save: false while files have not arrived and the user wants them sent along. */
export const mayGoWithout = async (unsent: readonly Upload[]) =>
  !unsent.length || showModal(captureWords.unsent(unsent.every(({ type }) => type === 'image' || type === 'video')))

const key: InjectionKey<Set<Ref<readonly Upload[]>>> = Symbol('unsent files')

/** A form or dialog asks by this before it saves: the files of every panel in it count. */
export const useUnsentFiles = () => {
  const panels = new Set<Ref<readonly Upload[]>>()
  provide(key, panels)
  return () => mayGoWithout([...panels].flatMap(({ value }) => value))
}

/** Tells the form or dialog around a panel about the panel's uploads. */
export const reportUploads = (uploads: Ref<readonly Upload[]>) => {
  const panels = inject(key, undefined)
  panels?.add(uploads)
  onScopeDispose(() => panels?.delete(uploads))
}
