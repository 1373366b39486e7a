import '@mdi/font/css/materialdesignicons.css'

/** A file of styles alone has no script in a build, and `import()` fetches one. */
export const iconFamily = 'tova-icon'
