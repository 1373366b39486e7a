import TovaLogin from './account/sign-in/TovaLogin.vue'

/** Every start opens the login page, so its code is in the entry chunk. */
export const firstPages = {
  'pages/tova-login/view/tova-login': {
    load: async () => ({ default: TovaLogin }),
    pullBackground: '#efefef',
    quits: true,
  },
}

export const laterPages = async () => (await import('./registry')).pageRegistry

export const entryPage = (): PageAddress => {
  const asked = new URLSearchParams(location.search)
  if (__TRIAL__ && asked.has('trial')) return '/pages/trial/trial'
  if (__TRIAL__ && asked.has('as')) return '/pages/trial/signed-in'
  return `/pages/tova-login/view/tova-login${/[?&](page|route)=/i.test(location.search) ? '?link=1' : ''}`
}
