import { http } from '@/core/http'

/** A data centre of a stand-alone server. */
export interface AloneCenter {
  accountId: string
  accountName?: string
}

/** What the session's server, standing alone, answers without a login. Failures are shown as with any other call. */
export const authService = {
  /** A plain list, without an envelope. */
  getAllDatacenters: () => http.get('/auth/getAllDatacenters.do') as Promise<unknown> as Promise<AloneCenter[]>,
}
