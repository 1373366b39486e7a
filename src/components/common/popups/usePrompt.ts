import { getCurrentInstance, h, onScopeDispose, provide, render, shallowRef } from 'vue'
import { layerKey, useLayer } from '@/runtime/overlays'
import TovaDialogPrompt, { type PromptData } from './TovaDialogPrompt.vue'

/**
 * A prompt on the calling component's page, without a place in its template: `if (await ask({ title })) …`. Each
 * question has a prompt of its own, so that one may follow the other at once. All end, unconfirmed, with the component.
 */
export const usePrompt = () => {
  const layer = useLayer()
  const { appContext } = getCurrentInstance()!
  const holders = new Set<Element>()
  let ended = false

  const drop = (holder: Element) => holders.delete(holder) && render(null, holder)
  onScopeDispose(() => {
    ended = true
    holders.forEach(drop)
  })

  /** True when the user confirms; false when he cancels or closes it otherwise. */
  const ask = async (promptData: PromptData) => {
    if (ended) return false
    const prompt = shallowRef<InstanceType<typeof TovaDialogPrompt>>()
    const node = h({
      setup() {
        provide(layerKey, layer)
        return () => h(TovaDialogPrompt, { ref: prompt, promptData })
      },
    })
    node.appContext = appContext
    const holder = document.createElement('div')
    holders.add(holder)
    render(node, holder)
    await Promise.resolve()
    const confirmed = (await prompt.value?.openPopup()) ?? false
    // It leaves the screen in its own time.
    setTimeout(() => drop(holder), 400)
    return confirmed
  }

  /** A prompt with one button. */
  const tell = async (promptData: PromptData) => void (await ask({ ...promptData, showCancel: false }))

  return { ask, tell }
}
