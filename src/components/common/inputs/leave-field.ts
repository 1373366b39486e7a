/** What is typed counts once its field loses the focus, which a tap on a button does not cause on iOS. */
export const leaveField = () => {
  const focused = document.activeElement
  if (focused instanceof HTMLInputElement || focused instanceof HTMLTextAreaElement) focused.blur()
}
