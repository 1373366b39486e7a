/** What names a task in a request. */
export interface TaskIds {
  woId: string
  woopId: string
}
