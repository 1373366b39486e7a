/** Polyfills for the oldest engines, Chromium 92 and iOS 15.4. They run before any other module. */
const add = (owner: object, members: Record<string, unknown>) => {
  for (const [name, value] of Object.entries(members)) {
    // What the engine has stays untouched. `defineProperty` leaves the member non-enumerable, so a
    // `for...in` over a list does not come across it.
    if (!(name in owner)) Object.defineProperty(owner, name, { value, writable: true, configurable: true })
  }
}

type Test = (value: unknown, at: number, list: unknown[]) => unknown

// Borrowed from the prototype, so it also works for objects without one or with a `hasOwnProperty`
// of their own.
add(Object, { hasOwn: (owner: object, name: string) => Object.prototype.hasOwnProperty.call(owner, name) })

add(Array.prototype, {
  findLastIndex(this: unknown[], test: Test) {
    let at = this.length - 1
    // Runs down to -1 when nothing matches or the list is empty, and that is the answer then.
    // `findLast` relies on it: index -1 of a list reads as undefined.
    while (at >= 0 && !test(this[at], at, this)) at--
    return at
  },
  findLast(this: unknown[], test: Test) {
    return this[this.findLastIndex(test)]
  },
  toReversed(this: unknown[]) {
    return [...this].reverse()
  },
  toSorted(this: unknown[], order?: (one: unknown, other: unknown) => number) {
    return [...this].sort(order)
  },
  toSpliced(this: unknown[], ...change: [number, number, ...unknown[]]) {
    const copy = [...this]
    // `splice` changes the copy and returns what it removed, hence the separate return: [3, 10, 2,
    // 7] with (1, 2) gives [3, 7].
    copy.splice(...change)
    return copy
  },
  with(this: unknown[], at: number, value: unknown) {
    // A negative index counts from the end, as `splice` does it: -1 replaces the last value.
    return this.toSpliced(at, 1, value)
  },
})

add(AbortSignal, {
  timeout(ms: number) {
    const line = new AbortController()
    setTimeout(() => line.abort(), ms)
    return line.signal
  },
})
add(AbortSignal.prototype, {
  throwIfAborted(this: AbortSignal) {
    if (this.aborted) throw new DOMException('The work was given up', 'AbortError')
  },
})

// Ties the property to the attribute: setting it to true adds `inert` to the element, and false
// removes it.
if (!('inert' in HTMLElement.prototype)) {
  Object.defineProperty(HTMLElement.prototype, 'inert', {
    get(this: HTMLElement) {
      return this.hasAttribute('inert')
    },
    set(this: HTMLElement, inert: boolean) {
      this.toggleAttribute('inert', inert)
    },
  })
}

// Without an export TypeScript takes the file for a script, not a module.
export {}
