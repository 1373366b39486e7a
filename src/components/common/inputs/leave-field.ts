/** What is typed counts once its field is left, and an iPhone's buttons leave the focus where it is. */
export const leaveField = () => (document.activeElement as HTMLElement | null)?.blur()
