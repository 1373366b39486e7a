type Right = 'view' | 'add' | 'delete'

/** What a user's record tells of his rights in the modules. */
export interface RightsHolder {
  userAccessInfo?: readonly { appCode: string; permission?: Partial<Record<Right, boolean>> }[] | null
}

/** Whether the user has each of the rights in the module. */
export const hasRights = (user: RightsHolder | undefined, code: string, ...rights: Right[]) =>
  !!user?.userAccessInfo?.some(
    ({ appCode, permission }) => appCode === code && rights.every((right) => permission?.[right] === true),
  )
