/*
 * Reads labour lines and recorded times of a task, and reports when somebody starts and stops
 * work. Entering and leaving can be sent separately or in one call. Both calls that carry a start
 * time can take a proof, and hand the task's id to `saves` beside the body.
 */
import { http } from '@/core/http'
import { saves, type Proof } from '@/core/saves'
import type { LaborTrans, LabourLine } from '@/domain/on-site/labour'
import type { TaskIds } from './task-ids'

const area = '/kapi/app/tova_maint_pf'

export interface LabourEntry extends TaskIds {
  workCenterId?: string | null
  workCenterPeopleId?: string | null
  /** "yyyy/MM/dd HH:mm:ss"; null is now. */
  startTime: string | null
}

export const getWoLaborList = ({ woId, woopId }: TaskIds) =>
  http.get<LabourLine[] | null>(`${area}/getWoLaborList`, { woId, woopId })

/**
 * The rows sit in a `data` member inside the reply's own data. One page of at most 999 rows is
 * asked for.
 */
export const getWoopLaborTransList = ({ woId, woopId }: TaskIds) =>
  http.get<{ data?: LaborTrans[] | null } | null>(`${area}/getLaborTransList`, {
    page: 0,
    size: 999,
    woId,
    woopId,
  })

/** `actualInvest` "N" only puts the person on the labour list: he reports his times himself. */
export const postWoLaborEnter = (entry: LabourEntry & { actualInvest?: 'Y' | 'N' }, proof?: Proof) =>
  saves.post(`${area}/postWoLaborEnter`, entry, proof, entry.woopId)

export const postWoLaborEnterAndExit = (
  entry: LabourEntry & { endTime: string | null; needLog?: boolean },
  proof?: Proof,
) => saves.post(`${area}/postWoLaborEnterAndExit`, entry, proof, entry.woopId)

/**
 * No time is sent, and `needLog` has to be given, while postWoLaborEnterAndExit leaves it
 * optional.
 */
export const postWoLaborExit = (exit: TaskIds & { workCenterPeopleId: string; needLog: boolean }) =>
  saves.post(`${area}/postWoLaborExit`, exit)

export const deleteWoopLabor = (woLaborId: string) => saves.set(`${area}/deleteWoLaborDetail`, { woLaborId })
