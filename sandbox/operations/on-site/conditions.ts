/*
 * Lists the conditions a task sets before work and the steps of the work, and stores the values
 * entered for steps. One builder makes the five condition operations, which differ in their kind
 * of condition, the name of the list in the answer and a few extra fields.
 */
import type { Condition, Step } from '../../data/on-site/records'
import { get, post } from '../../operation'
import { area } from './task'

/**
 * The fields from row are spread last, so they would replace id or nameName if they used those
 * keys.
 */
const list = (name: string, member: string, wanted: Condition['kind'], row: (condition: Condition) => object) =>
  get(area, name, ['id', 'woopId'], ({ data, sent }) => ({
    [member]: data.conditions
      .filter(({ taskId, kind }) => taskId === sent.woopId && kind === wanted)
      .map((condition) => ({ id: condition.id, nameName: condition.name, ...row(condition) })),
  }))

/** What a task asks before the work, and the steps of the work. */
export const operations = [
  list('getWoProRequire', 'woProRequireDTOList', 'protection', ({ detail }) => ({ img: detail })),
  list('getWoStrSafe', 'woStrSafeDTOList', 'safety', () => ({})),
  list('getWoStrPre', 'woStrPreDTOList', 'precaution', ({ detail }) => ({ description: detail })),
  list('getWoStrEnvir', 'woStrEnvirDTOList', 'environment', ({ name, detail }) => ({
    itemNumber: name,
    standard: detail,
  })),
  list('getWoQualifyEntry', 'qualifyEntryDTOList', 'qualification', () => ({})),

  get(area, 'getWoStepEntry', ['id', 'woopId'], ({ data, sent }) => ({
    woStepEntryDTOList: data.steps.filter(({ taskId }) => taskId === sent.woopId),
  })),

  post<{ WoStepEntryDTOList: Step[] }>(area, 'updateWoStepEntry', ({ data, sent }) => {
    for (const step of data.steps) {
      // Steps are matched by id alone. A step that was not sent, or came without a value, keeps
      // its own, while an empty string does overwrite it.
      step.acValue = sent.WoStepEntryDTOList?.find(({ id }) => id === step.id)?.acValue ?? step.acValue
    }
  }),
]
