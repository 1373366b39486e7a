import { shallowRef } from 'vue'
import { told } from '@/core/http'
import { t } from '@/core/labels'
import { withLoading } from '@/runtime/dialogs'

/** What a form reads before it shows. `work` answers false, or rejects, when the form lacks what it is to edit. */
export const useOpening = (work: () => Promise<boolean | void>) => {
  const state = shallowRef<'loading' | 'ready' | 'failed'>('loading')
  const open = async () => {
    state.value = 'loading'
    const done = await withLoading(`${t('LBL_LOADING')}...`, work).catch((failure: unknown) => told(failure) ?? false)
    state.value = done === false ? 'failed' : 'ready'
  }
  void open()
  return { state, open }
}

export type Opening = ReturnType<typeof useOpening>
