import { inject, type InjectionKey } from 'vue'

/** What a popup lets its content do. */
export interface EnclosingPopup {
  isOpen(): boolean
  close(): void
  /** From now on only the content's own buttons and Back close it. */
  ignoreMask(): void
}

export const enclosingPopupKey: InjectionKey<EnclosingPopup> = Symbol('enclosing popup')

/** The popup that the calling component stands in. */
export const useEnclosingPopup = () => {
  const popup = inject(enclosingPopupKey)
  if (!popup) throw new Error('This component stands in no popup')
  return popup
}
