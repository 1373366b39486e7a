import '@mdi/font/css/materialdesignicons.css'

/** Something to export: a build leaves no script of a module that only imports CSS, and `import()` needs one. */
export const iconFamily = 'tova-icon'
