import { isRefusal } from '@/core/http'
import { sending } from '@/core/writes'
import { doubtPages } from '@/runtime/pages'

/**
 * A write that moves stock, or asks for some. It is mostly refused because somebody else was faster: whatever shows the
 * old state is read again then.
 */
export const sendingStock = <Result>(send: () => Promise<Result>, text?: string) =>
  sending(
    () =>
      send().catch((failure: unknown) => {
        if (isRefusal(failure)) doubtPages()
        throw failure
      }),
    text,
  )
