import { shallowReactive } from 'vue'
import { appLayer, layOver } from './overlays'

export interface ModalOptions {
  title?: string
  content?: string
  confirmText?: string
  cancelText?: string
  /** Without a cancel button Back does not close the dialog either. */
  showCancel?: boolean
}

export interface ToastOptions {
  title: string
  image?: string
  position?: 'top' | 'center' | 'bottom'
  duration?: number
}

/** Long work tells by a function how far it is. */
export type MaskText = string | (() => string)

interface Mask {
  text: MaskText
  /** The page that it covers; without one it covers all. */
  over?: object
}

interface Asked<Options, Answer> {
  options: Options
  answer: (value: Answer) => void
}

/** What stands above all pages at this moment; DialogHost draws it. */
export const dialogs = shallowReactive({
  modals: [] as readonly Asked<ModalOptions, boolean>[],
  actions: undefined as Asked<{ title?: string; items: readonly string[] }, number> | undefined,
  toast: undefined as ToastOptions | undefined,
  masks: [] as readonly Mask[],
})

/** The words of the buttons, in the language of the app. */
export const dialogWords = { confirm: () => 'OK', cancel: () => 'Cancel' }

/** Asks above everything else; true when the user confirms. */
export const showModal = (options: ModalOptions): Promise<boolean> =>
  new Promise((resolve) => {
    const asked: Asked<ModalOptions, boolean> = {
      options,
      answer(confirmed) {
        if (!leave()) return
        dialogs.modals = dialogs.modals.filter((one) => one !== asked)
        resolve(confirmed)
      },
    }
    dialogs.modals = [...dialogs.modals, asked]
    const leave = layOver(appLayer, { back: () => options.showCancel !== false && asked.answer(false) })
  })

/** Offers a few actions from the bottom edge; answers the chosen one's index, -1 for none. */
export const showActions = (items: readonly string[], title?: string): Promise<number> =>
  new Promise((resolve) => {
    dialogs.actions?.answer(-1)
    const answer = (chosen: number) => {
      if (!leave()) return
      dialogs.actions = undefined
      resolve(chosen)
    }
    dialogs.actions = { options: { title, items }, answer }
    const leave = layOver(appLayer, { back: () => answer(-1) })
  })

const toastTime = 1500
let toastTimer: ReturnType<typeof setTimeout> | undefined

/** A short message that nobody has to answer; a newer one takes its place. */
export const showToast = (options: ToastOptions) => {
  clearTimeout(toastTimer)
  dialogs.toast = options
  toastTimer = setTimeout(() => (dialogs.toast = undefined), options.duration ?? toastTime)
}

/**
 * Shows the one loading indicator, whose mask takes all taps, while the work runs. It is gone when the work has
 * ended, however it ended; a message that the user has to read meanwhile stands in its place. For requests there are `sending` and `reading`, which say what Back does meanwhile.
 */
export const withLoading = async <Result>(
  text: MaskText,
  work: () => Promise<Result>,
  over?: object,
): Promise<Result> => {
  const mask: Mask = { text, over }
  dialogs.masks = [...dialogs.masks, mask]
  try {
    return await work()
  } finally {
    dialogs.masks = dialogs.masks.filter((one) => one !== mask)
  }
}
