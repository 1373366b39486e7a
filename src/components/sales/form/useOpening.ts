import { shallowRef } from 'vue'
import { told } from '@/core/http'
import { t } from '@/core/labels'
import { reading } from '@/core/writes'

/** What a form reads before it shows. `work` answers false, or rejects, when the form lacks what it is to edit. */
export const useOpening = (work: () => Promise<boolean | void>) => {
  const state = shallowRef<'loading' | 'ready' | 'failed'>('loading')
  const open = async () => {
    state.value = 'loading'
    const read = async () => {
      const done = await work().catch((failure: unknown) => told(failure) ?? false)
      state.value = done === false ? 'failed' : 'ready'
    }
    await reading(read, `${t('LBL_LOADING')}...`).catch(told)
  }
  void open()
  return { state, open }
}

export type Opening = ReturnType<typeof useOpening>
