import { isPC } from '@/core/app'

const onKeydown = (event: KeyboardEvent) => {
  if (event.target !== event.currentTarget || !['Enter', ' '].includes(event.key)) return
  event.preventDefault()
  ;(event.target as HTMLElement).click()
}

/** For a clickable row that is no button: in the desktop layout Tab reaches it, and Enter and Space click it. */
export const pressable = (takesClicks: unknown = true) => (isPC.value && takesClicks ? { tabindex: 0, onKeydown } : {})
