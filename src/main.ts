import { createPinia } from 'pinia'
import { createApp } from 'vue'
import App from './App.vue'
import { entryPage, pageRegistry } from '@/pages/registry'
import { restoreApp } from '@/core/start'
import { networkText } from '@/core/http'
import { packToast } from '@/core/toast'
import './core/theme.css'
import { listenForBack } from '@/runtime/back'
import { touchGestures } from '@/runtime/gestures'
import { loadIcons } from '@/runtime/icons'
import { registerPages, relaunch } from '@/runtime/pages'
import { storage } from '@/runtime/storage'

const start = async () => {
  await storage.load()
  registerPages(pageRegistry, () => packToast({ title: networkText }))
  const app = createApp(App).use(createPinia()).use(touchGestures)
  restoreApp()
  listenForBack()
  await relaunch(entryPage())
  app.mount('#app')

  // The icon font is large: it must not take the line from the first screen.
  requestAnimationFrame(() => setTimeout(loadIcons))
}

// Not awaited here: the pages' files import from this one, and would wait for it while it waits for the first page.
void start()
