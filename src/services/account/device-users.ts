import { http } from '@/core/http'

/** Whose messages a phone gets. */
export interface DeviceUserRegistration {
  /** The id under which the push service reaches the phone. */
  device: string
  userId: string
  type: 'login' | 'logout'
}

export const postSaveMDeviceUsers = (registration: DeviceUserRegistration) =>
  http.post('/kapi/app/tova_setup/postSaveMDeviceUsers', registration)
