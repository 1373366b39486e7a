/** One thing that a user may do with a record. Texts are label keys or the words themselves. */
export interface Action<Facts, Name extends string> {
  /** Which of the page's handlers a tap calls. */
  name: Name
  /** Several texts are joined as they stand. */
  text: string | ((facts: Facts) => string[])
  /** A large button; without it a small one. */
  kind?: 'primary' | 'secondary'
  icon?: string
  /** As a link it stands out; that of a primary button always does. */
  bold?: boolean
  shown: (facts: Facts) => unknown
  disabled?: (facts: Facts) => unknown
}

export interface OfferedAction<Name extends string = string> extends Pick<
  Action<never, Name>,
  'name' | 'kind' | 'icon'
> {
  /** Its place in the table. */
  key: number
  texts: string[]
  bold: boolean
  disabled: boolean
}

export const offeredActions = <Facts, Name extends string>(facts: Facts, table: readonly Action<Facts, Name>[]) =>
  table.flatMap(({ name, text, kind, icon, bold, shown, disabled }, key): OfferedAction<Name>[] => {
    if (!shown(facts)) return []
    const texts = typeof text === 'string' ? [text] : text(facts)
    return [{ key, name, texts, kind, icon, bold: bold ?? kind === 'primary', disabled: !!disabled?.(facts) }]
  })
