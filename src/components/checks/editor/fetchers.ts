import type { CheckItem } from '@/domain/checks/engine'

/** What rows ask of the sheets and devices, of which a page has one each. */
export interface Fetchers {
  /** A date, a code or a place, as the item wants it. */
  fetch(item: CheckItem, entry: number): void
  measure(item: CheckItem): void
  addPhoto(item: CheckItem): void
}
