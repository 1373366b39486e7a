/** Why camera, microphone or position don't serve: there is none that works, or the app may not use it. */
export class DeviceFault extends Error {
  constructor(readonly reason: 'missing' | 'refused') {
    super(`The device is ${reason}`)
  }
}

const mayUse = ['NotAllowedError', 'SecurityError']

/** Camera and microphone; whoever opens them closes them. */
export const openMedia = async (wanted: MediaStreamConstraints): Promise<MediaStream> => {
  // Both need HTTPS or localhost.
  if (!navigator.mediaDevices) throw new DeviceFault('missing')
  return navigator.mediaDevices.getUserMedia(wanted).catch((error: unknown) => {
    throw new DeviceFault(error instanceof DOMException && mayUse.includes(error.name) ? 'refused' : 'missing')
  })
}

export const closeMedia = (stream: MediaStream) => stream.getTracks().forEach((track) => track.stop())
