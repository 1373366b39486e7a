/** Whether the build has the trial page with all controls; the shipped one does not. */
declare const __TRIAL__: boolean

/** The version in package.json at the time of the build. */
declare const __APP_VERSION__: string

/** The path of a page of the app's own. */
type PagePath =
  `/${keyof typeof import('./pages/registry').pageRegistry | keyof typeof import('./pages/entry').firstPages}`

/** With or without a query. Addresses that a server names are plain texts. */
type PageAddress = PagePath | `${PagePath}?${string}`
