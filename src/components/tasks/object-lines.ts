/*
 * Builds the lines that tell for whom and on what a task is done from the task and the current
 * user of a session. An entry whose id or name is missing becomes false, so a card can skip it
 * without looking at the task again. Links are left to the card, and only the contact brings an
 * action of its own, the phone call.
 */
import type { ObjectLineProps } from '@/components/common/lines/TovaObjectLine.vue'
import { hasId } from '@/domain/ids'
import { locationLine } from '@/domain/tasks/task-display'
import { callNumber } from '@/runtime/device/phone'
import type { TaskSession } from '@/store/tasks/task-session'

export type Line = ObjectLineProps & { onFun?: () => unknown; onHandleIconClick?: () => unknown }

/** For whom and on what a task is done, each as a line or as false. Where a line leads is its card's business. */
export const objectLines = ({ taskDetailData: task, currentUserInfo: user }: TaskSession) => {
  // This one setting hides both the customer and the contact; a value other than INVISIBLE, even a
  // missing one, shows them.
  const showsCustomer = task.woTypeCustomerConfig !== 'INVISIBLE'
  return {
    customer: showsCustomer &&
      hasId(task.customerId) && { iconType: 'icon-domain', label: task.customerName, description: task.customerNumber },
    contact: showsCustomer &&
      !!task.woContacts && {
        iconType: 'icon-person',
        label: task.woContacts,
        labelSuffix: task.woContactMobile,
        description: task.woContactOther,
        tovaIconType: task.woContactMobile ? 'icon-phone' : '',
        // The number is read from the task at the click, not when the line is built.
        onHandleIconClick: () => callNumber(task.woContactMobile!),
      },
    group: hasId(task.woopAssetLocationId) && { iconType: 'icon-cube-scan', label: task.woopAssetLocationName },
    asset: hasId(task.woopAssetId) && {
      iconType: task.icon || user?.asset_icon || 'icon-asset',
      label: task.assetDisplayName,
      description: task.assetDisplayNumber,
    },
    location: hasId(task.woopLocationId) && { iconType: 'icon-map-marker', ...locationLine(task) },
  } satisfies Record<string, Line | false>
}
