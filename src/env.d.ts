/** Whether the build has the trial page with all controls; the shipped one does not. */
declare const __TRIAL__: boolean

/** The version in package.json at the time of the build. */
declare const __APP_VERSION__: string
