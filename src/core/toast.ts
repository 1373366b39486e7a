import { showToast } from '@/runtime/dialogs'

export type ToastIcon = 'success' | 'fail' | 'error' | 'exception' | 'none'

const pictures: Partial<Record<ToastIcon, string>> = {
  success: 'static/toastSuccess.png',
  fail: 'static/toastFail.png',
  error: 'static/toastErr.png',
  exception: 'static/toastErr.png',
}

export interface PackedToast {
  title: string
  icon?: ToastIcon
  /** Takes the place of the icon's picture. */
  image?: string
  position?: 'top' | 'center' | 'bottom'
  duration?: number
}

/** A toast with a picture by the kind of its message. */
export const packToast = ({ title, icon = 'none', image = pictures[icon], position, duration }: PackedToast) =>
  showToast({ title, image, position, duration })
