/*
 * Records how people sign in at a task and lists those sign-ins with their files. Signing in takes
 * two calls when there is a photo: postSignInSave returns the new id, and postFileLogSave then
 * links files to a record by its mark and id.
 */
import type { SignIn } from '../../data/on-site/records'
import { clock, nextId } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, post, type Call } from '../../operation'
import { filesOn, linkFiles, type SentFile } from '../capture/files'
import { slashed } from '../times'
import { area, openTask } from './task'

/**
 * Files are found under the mark SIGN_IN and the sign-in's id, so an upload must use exactly this
 * pair to show up here. The stored mapLocation goes out as mapLocationDetail.
 */
export const signInRow = (call: Call<object>, { mapLocation, ...signIn }: SignIn) => ({
  ...signIn,
  mapLocationDetail: mapLocation,
  attachmentList: filesOn(call, 'SIGN_IN', signIn.id),
})

export const operations = [
  get(area, 'GetSignInList', ['sourceDocumentId'], (call) =>
    call.data.signIns
      .filter(({ taskId }) => taskId === call.sent.sourceDocumentId)
      .map((signIn) => signInRow(call, signIn)),
  ),

  post<SignIn & { sourceDocumentId: string }>(area, 'postSignInSave', ({ data, sent, user, world }) => {
    const task = openTask(data, sent.sourceDocumentId)
    const { type = '', seq = 0, scanResult, mapLocation, assetLocationId, routeId, routeType } = sent
    if (!['PHOTO', 'SCAN', 'POSITION'].includes(type)) throw new Refusal('签到方式不正确', 'This is no way to sign in')
    const id = nextId('signIns', data.signIns)
    // The time the client sends wins; the clock steps in when none is usable.
    const createTime = slashed(sent.createTime) || clock(world.now())
    const proof = { scanResult, mapLocation, assetLocationId, routeId, routeType }
    // The person is the user who makes the call, not one named in the request.
    data.signIns.push({ id, taskId: task.id, personId: user.id, type, seq, createTime, ...proof })
    return { id }
  }),

  post<{ formMark: string; pkId: string; attachmentInfo: SentFile[] }>('tova_base_data', 'postFileLogSave', (call) => {
    const { formMark, pkId, attachmentInfo = [] } = call.sent
    if (!formMark || !pkId) throw new Refusal('缺少单据标识', 'The record is not named')
    linkFiles(call, formMark, pkId, attachmentInfo)
  }),
]
