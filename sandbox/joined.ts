/** One table of what several topics bring. A name that two of them claim would hide one's answer: that stops the start. */
export const joined = <Value>(entries: [name: string, value: Value][]) => {
  const table = new Map<string, Value>()
  for (const [name, value] of entries) {
    if (table.has(name)) throw new Error(`The sandbox has "${name}" twice`)
    table.set(name, value)
  }
  return table
}
