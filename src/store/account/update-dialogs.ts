import { shallowReactive } from 'vue'
import type { UpdateInfo, UpdateRun } from '@/domain/account/app-update'

/** An offer that waits for the user's answer. */
export interface UpdatePrompt {
  info: UpdateInfo
  /** There is no way past it but the update. */
  forced: boolean
  answer: (accepted: boolean) => void
}

/**
 * What the update check shows. The dialogs are the app's own, above all pages, so that an offer made at the sign-in
 * stays while the first page opens.
 */
export const updateDialogs = shallowReactive({
  prompt: undefined as UpdatePrompt | undefined,
  run: undefined as UpdateRun | undefined,
})
