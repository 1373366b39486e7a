import TovaLogin from '@/pages/account/sign-in/TovaLogin.vue'
import type { PageSettings } from '@/runtime/pages'

/** Every start opens the login page, so its code is in the entry chunk. */
export const firstPages: Record<string, PageSettings> = {
  'pages/tova-login/view/tova-login': {
    load: async () => ({ default: TovaLogin }),
    pullBackground: '#efefef',
    quits: true,
  },
}

export const laterPages = async () => (await import('./registry')).pageRegistry

export const entryPage = () => {
  const asked = new URLSearchParams(location.search)
  if (__TRIAL__ && asked.has('trial')) return '/pages/trial/trial'
  if (__TRIAL__ && asked.has('as')) return '/pages/trial/signed-in'
  return `/pages/tova-login/view/tova-login${/[?&](page|route)=/i.test(location.search) ? '?link=1' : ''}`
}
