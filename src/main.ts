import './runtime/polyfills'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { networkText } from '@/core/http'
import { inLanguage } from '@/core/labels'
import { restoreApp } from '@/core/start'
import { entryPage, firstPages, laterPages } from '@/pages/entry'
import { listenForBack } from '@/runtime/back'
import './core/theme.css'
import { onOldBuild } from '@/runtime/code-files'
import { joinShell, shell } from '@/runtime/device/shell'
import { showModal } from '@/runtime/dialogs'
import { touchGestures } from '@/runtime/gestures'
import { loadIcons } from '@/runtime/icons'
import { frontPage, registerPages, relaunch, settleDoubt } from '@/runtime/pages'
import { storage } from '@/runtime/storage'
import App from './App.vue'

const keepFiles = async () => (await import('@/runtime/app-files')).startKeepingFiles()

/** What fails here is asked for again with the first page that needs it. */
const loadTheRest = () =>
  void Promise.allSettled([laterPages(), loadIcons()])
    .then(keepFiles)
    .catch(() => {})

let offer: Promise<unknown> | undefined

onOldBuild(() => {
  // One dialog for however many files are gone.
  offer ??= showModal({
    content: inLanguage(
      '应用已更新，需要重新加载。未保存的内容将会丢失。',
      'The app has been updated and must be loaded anew. What is not saved will be lost.',
    ),
    confirmText: inLanguage('重新加载', 'Reload'),
  })
    .then((wanted) => wanted && location.reload())
    .finally(() => (offer = undefined))
})

/** For what must not compete with the first screen for the network or the CPU. Safari has no idle callback. */
const afterFirstScreen = (work: () => void) =>
  requestAnimationFrame(() =>
    'requestIdleCallback' in window ? requestIdleCallback(work, { timeout: 100 }) : setTimeout(work),
  )

const start = async () => {
  await joinShell()
  await storage.load()
  const app = createApp(App).use(createPinia()).use(touchGestures)
  const show = () => document.querySelector('.app') ?? app.mount('#app')
  const askAgain = () => {
    show()
    // Without a page there is nothing to stay on.
    const showCancel = !!frontPage()
    return showModal({ title: '提示', content: networkText, confirmText: inLanguage('重试', 'Retry'), showCancel })
  }
  registerPages(firstPages, { more: laterPages, askAgain })
  restoreApp()
  await relaunch(entryPage())
  show()
  shell?.update.started()

  afterFirstScreen(listenForBack)
  afterFirstScreen(loadTheRest)
  addEventListener('online', loadTheRest)
  // What the change of network has cut off fails just after the event.
  addEventListener('online', () => setTimeout(settleDoubt, 500))
}

// No top-level await: the pages' chunks import from this one, which would be a deadlock.
void start()
