/** The server writes "0", or nothing, where a record has no reference. */
export const hasId = (id: string | null | undefined): id is string => !!id && id !== '0'

export const idOrEmpty = (id: string | null | undefined) => (hasId(id) ? id : '')

/** Orders ids as numbers would be ordered; with up to 19 figures they are too long to become numbers. */
export const compareIds = (one: string, other: string) =>
  one.length - other.length || (one < other ? -1 : one > other ? 1 : 0)
