/** An entry of a question that offers a choice. */
export interface AppraisalEntry {
  woAppraisalListId: string
  name: string
  isActive?: boolean
}

/** A question of an evaluation sheet, with its answer. */
export interface AppraisalLine {
  woAppraisalLinesId: string
  valueType: 'STAR' | 'LIST' | 'TEXT'
  requiredFlag?: boolean
  /** The number of stars, the names of the chosen entries joined by ",", or the text. */
  actualValue?: string | number | null
  woAppraisalLists?: AppraisalEntry[] | null
}

/** Marks the entries that an answer from the server names. */
export const markChosen = ({ actualValue, woAppraisalLists }: AppraisalLine) =>
  woAppraisalLists?.forEach((entry) => (entry.isActive = `,${actualValue ?? ''},`.includes(`,${entry.name},`)))

/** Chooses an entry or takes the choice back; the answer names the chosen ones in their order. */
export const toggleEntry = (line: AppraisalLine, entry: AppraisalEntry) => {
  entry.isActive = !entry.isActive
  line.actualValue = line.woAppraisalLists
    ?.filter(({ isActive }) => isActive)
    .map(({ name }) => name)
    .join(',')
}

/** No stars are no answer, whether the server wrote them as a number or as a text. */
const isAnswered = ({ valueType, actualValue }: AppraisalLine) =>
  valueType === 'STAR' ? Number(actualValue) > 0 : !!actualValue

export const unansweredLines = (lines: readonly AppraisalLine[]) =>
  lines.filter((line) => line.requiredFlag && !isAnswered(line))

/** What an evaluation is saved as: the answers, each under the place of its question on the sheet. */
export const answersOf = (lines: readonly AppraisalLine[], object: { objectType: string; objectId: string }) =>
  Object.fromEntries(
    lines.flatMap((line, at) =>
      isAnswered(line) ? [[at, { ...object, appraisalLineId: line.woAppraisalLinesId, value: line.actualValue }]] : [],
    ),
  )
