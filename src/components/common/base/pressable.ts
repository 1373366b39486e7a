import { isPC } from '@/core/app'

const onKeydown = (event: KeyboardEvent) => {
  if (event.target !== event.currentTarget || !['Enter', ' '].includes(event.key)) return
  event.preventDefault()
  ;(event.target as HTMLElement).click()
}

/** Bound to a row that takes clicks and is no button: on a desk Tab reaches it, and Enter and Space click it. */
export const pressable = (takesClicks: unknown = true) => (isPC.value && takesClicks ? { tabindex: 0, onKeydown } : {})
