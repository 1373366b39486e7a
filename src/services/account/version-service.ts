import { AppCode, versionService } from '@/core/build'
import { callServer } from '@/core/http'
import { system } from '@/runtime/device/system'

/** The newest version of this app for this device. The service stands outside the session and learns nothing of it. */
export const getAppLastVersion = () =>
  callServer(versionService, {
    query: { appNumber: AppCode, platform: system.platform() === 'android' ? 'Android' : 'IOS' },
  })
