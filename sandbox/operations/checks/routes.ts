/*
 * Describes one group of objects for a task: its members, and the points of its route with the
 * sign-in made at each. Members and points hold only object ids, so both go through `described`,
 * which finds the row and tells assets from locations.
 */
import type { AssetLocGroup } from '../../../src/domain/checks/object-groups'
import { get } from '../../operation'
import { signInRow } from '../on-site/sign-ins'
import { objectRow } from './rows'

/** Groups of places and assets, with their routes. */
export const operations = [
  get('tova_base_data', 'getAssetLocGroupsDetail', ['id', 'woopId'], (call) => {
    const { data, user, sent } = call
    const group = data.objectGroups.find(({ id }) => id === sent.id)
    if (!group) return null
    const described = (objectId: string) => {
      // Expects that each id in a group has an object; an id without one makes the request fail on
      // the next line. A row with an `assetId` is an asset, any other a location.
      const row = objectRow(data, objectId, user.language)!
      return row.assetId
        ? ({ row, type: 'tova_assets', name: row.assetName, number: row.assetNumber } as const)
        : ({ row, type: 'tova_locations', name: row.locationName, number: row.locationAuxDisplay } as const)
    }
    const signInAt = (pointId: string) => {
      // If somebody signed in several times at a point during this task, the last entry in the
      // list counts.
      const signIn = data.signIns.findLast(({ taskId, routeId }) => taskId === sent.woopId && routeId === pointId)
      return signIn ? signInRow(call, signIn) : null
    }
    return {
      id: group.id,
      name: group.name[user.language],
      lockOrder: group.lockOrder,
      assetLocDTOS: group.members.map(({ objectId, enable }) => {
        const { row, type, name } = described(objectId)
        const { locationMainDisplay, locationAuxDisplay } = row
        // Assets carry their whole row, locations only their display names and id.
        return {
          id: objectId,
          type,
          enable,
          objectId,
          objectName: name,
          ...(type === 'tova_assets'
            ? { assetSearchPageResultDTO: row }
            : { locationMainDisplay, locationAuxDisplay, locationListResultDTO: { id: objectId } }),
        }
      }),
      workRouteDTOS: group.points.map(({ objectId, required }) => {
        const { type, name, number } = described(objectId)
        return {
          id: objectId,
          inspectionPointsId: objectId,
          inspectionPointsName: name,
          inspectionPointsNumber: number,
          routeMust: required,
          routeType: type,
          signInDetailOneResultDTO: signInAt(objectId),
        }
      }),
    } satisfies AssetLocGroup
  }),
]
