/*
 * Reads a task's conditions and work steps, and saves the steps. One builder makes all the
 * readers, which differ only in operation and in the member that holds the list. A null reply or a
 * missing list gives an empty list.
 */
import { http } from '@/core/http'
import { saves } from '@/core/saves'
import type { Condition, TaskStep } from '@/domain/on-site/conditions'
import type { TaskIds } from './task-ids'

const area = '/kapi/app/tova_maint_pf'

/** These operations call the work order `id`, and answer with a record around the one list. */
const linesOf =
  <Line>(operation: string, member: string) =>
  async ({ woId, woopId }: TaskIds) => {
    const { data } = await http.get<Record<string, Line[] | null> | null>(`${area}/${operation}`, { id: woId, woopId })
    return data?.[member] ?? []
  }

/**
 * The second argument has to match the reply's key exactly; a misspelt one would give an empty
 * list without an error.
 */
export const getWoProRequire = linesOf<Condition>('getWoProRequire', 'woProRequireDTOList')
export const getWoStrSafe = linesOf<Condition>('getWoStrSafe', 'woStrSafeDTOList')
export const getWoStrPre = linesOf<Condition>('getWoStrPre', 'woStrPreDTOList')
export const getWoStrEnvir = linesOf<Condition>('getWoStrEnvir', 'woStrEnvirDTOList')
export const getWoQualifyEntry = linesOf<Condition>('getWoQualifyEntry', 'qualifyEntryDTOList')

/**
 * A stored value may be empty text, null or absent, while saving takes a TaskStep.
 */
type StoredStep = Omit<TaskStep, 'acValue'> & { acValue?: TaskStep['acValue'] | '' | null }

export const getWoStepEntry = linesOf<StoredStep>('getWoStepEntry', 'woStepEntryDTOList')

/**
 * The key starts with a capital here, unlike the one that the steps are read from.
 */
export const saveWoStepEntry = (woId: string, steps: readonly TaskStep[]) =>
  saves.set(`${area}/updateWoStepEntry`, { id: woId, WoStepEntryDTOList: steps })
