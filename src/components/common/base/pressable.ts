const onKeydown = (event: KeyboardEvent) => {
  if (event.target !== event.currentTarget || !['Enter', ' '].includes(event.key)) return
  event.preventDefault()
  ;(event.target as HTMLElement).click()
}

/**
 * For a clickable row that is no button: a screen reader finds it, Tab reaches it, and Enter and Space click it. Without a
 * `role` stays what is told apart in it: the cells of a table, a field.
 */
export const pressable = (takesClicks: unknown, role: string | false = 'button') =>
  takesClicks ? { role: role || undefined, tabindex: 0, onKeydown } : {}
