type Numbered = readonly { number: string }[]

/** One above the highest, in the form of the others. */
export const nextNumber = (rows: Numbered) =>
  rows
    .map(({ number }) => number)
    .toSorted()
    .at(-1)!
    .replace(/\d+$/, (figures) => String(BigInt(figures) + 1n).padStart(figures.length, '0'))

/** The next number of a kind of bill, such as "MR-1004". */
export const nextBillNumber = (prefix: string, bills: Numbered) =>
  `${prefix}-${Math.max(1000, ...bills.map(({ number }) => Number(number.split('-')[1]) || 0)) + 1}`
