import { usePagedList } from './usePagedList'

/** A list that comes in one answer, however long it is. */
export const useWholeList = <Row>(read: () => Promise<readonly Row[] | null | undefined>) =>
  usePagedList<Row>(async () => ({ data: [...((await read()) ?? [])], nextPage: -1 }))
