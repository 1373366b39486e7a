/** The icon font is large: it comes after the first screen, which must not wait for it. */
export const loadIcons = () => import('./icon-font').then(({ iconFamily }) => iconFamily)
