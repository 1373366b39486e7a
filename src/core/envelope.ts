/** What every server operation answers with. */
export interface ResponseEnvelope<Data = unknown> {
  success?: boolean | 'true' | 'false' | 'fail'
  /** "success", "fail", or a code that particular callers interpret. */
  errorCode?: string
  /** The number 1: the login behind the token has expired. */
  error_code?: number
  message?: string
  error_desc?: string
  data: Data
}

/** A page of a list that is read page by page. */
export interface PagedData<Row> {
  data: Row[]
  totalSize?: number
  /** -1 on the last page. */
  nextPage?: number
}
