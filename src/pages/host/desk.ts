import './desk.css'

/** Adapts every page to the desktop: a wide window, a mouse and a keyboard. */
export const furnishDesk = () => document.documentElement.classList.add('desk')
