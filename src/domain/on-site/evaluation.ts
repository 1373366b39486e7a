import type { Text } from '../texts'

export interface EvaluationLine {
  id: string
  lineName: string
  requiredFlag?: boolean
  /** "LIST", "STAR", "TEXT"; "CLASS" is no question. */
  valueType: string
  starMax?: number | Text
  valueTypeList?: { id?: string; lineSeq?: number; name: string }[] | null
  valueIndex: number
  /** The name of the chosen entry, a number of stars, or a text. */
  value?: number | Text
}

export interface EvaluateTemplate {
  id?: string
  name?: Text
  lines: EvaluationLine[]
}

/** An evaluation of a service request as the server keeps it. */
export interface RecordedEvaluation {
  srAppraisalId: string
  srAppraisalName?: Text
  appraisaltempId?: string
  commentType: string
  /** "1": the work was approved. */
  result?: Text
  coResult?: unknown
  description?: Text
  srAppraisalLines?: (Pick<EvaluationLine, 'lineName' | 'requiredFlag' | 'valueType' | 'starMax'> & {
    aprsTempLineId: string
    actualValue?: number | Text
    srAppraisalLists?: { srAppraisalListId: string; lineSeq?: number; name: string }[] | null
  })[]
}

const startValue = ({ valueType, valueTypeList, value }: EvaluationLine) =>
  valueType === 'LIST' ? valueTypeList?.[0]?.name : valueType === 'STAR' ? 0 : valueType === 'TEXT' ? null : value

export const templateToAnswer = (template: Partial<EvaluateTemplate> | null): EvaluateTemplate => ({
  ...template,
  lines: (template?.lines ?? []).map((line) => ({ ...line, valueIndex: 0, value: startValue(line) })),
})

export const recordedTemplate = (record: RecordedEvaluation | undefined): EvaluateTemplate => ({
  id: record?.appraisaltempId,
  name: record?.srAppraisalName,
  lines: (record?.srAppraisalLines ?? []).map(({ aprsTempLineId, actualValue, srAppraisalLists, ...line }) => ({
    ...line,
    id: aprsTempLineId,
    value: actualValue,
    valueTypeList: srAppraisalLists?.map(({ srAppraisalListId, ...entry }) => ({ ...entry, id: srAppraisalListId })),
    valueIndex: Math.max(0, srAppraisalLists?.findIndex(({ name }) => name === actualValue) ?? 0),
  })),
})

/** One rating is that of all lines with stars. */
export const withStars = (lines: readonly EvaluationLine[], value: number) =>
  lines.map((line) => (line.valueType === 'STAR' ? { ...line, value } : line))

export const lacksAnswer = ({ valueType, requiredFlag, value }: EvaluationLine) =>
  valueType !== 'CLASS' && !!requiredFlag && !value
