import { inject, onScopeDispose, provide, type InjectionKey, type Ref } from 'vue'
import { showModal } from '@/runtime/dialogs'
import type { Upload } from './useCapture'
import { captureWords } from './words'

/** For a save: false while files have not arrived and the user wants them sent along. */
export const mayGoWithout = async (unsent: readonly Upload[]) =>
  !unsent.length || showModal(captureWords.unsent(unsent.every(({ type }) => type === 'image' || type === 'video')))

type Panels = Set<Ref<readonly Upload[]>>

const key: InjectionKey<Panels> = Symbol('unsent files')

const unsentIn = (panels: Panels) => [...panels].flatMap(({ value }) => value)

/** A form or dialog asks by this before it saves: the files of every panel in it count. */
export const useUnsentFiles = () => {
  const panels: Panels = new Set()
  provide(key, panels)
  return () => mayGoWithout(unsentIn(panels))
}

/** For what stands in such a form: whether files are still on their way. */
export const useHasUnsent = () => {
  const panels = inject(key)
  return () => !!panels && unsentIn(panels).length > 0
}

/** Tells the form or dialog around a panel about the panel's uploads. */
export const reportUploads = (uploads: Ref<readonly Upload[]>) => {
  const panels = inject(key, undefined)
  panels?.add(uploads)
  onScopeDispose(() => panels?.delete(uploads))
}
