import { BufferTarget, EncodedPacket, EncodedVideoPacketSource, Mp4OutputFormat, Output } from 'mediabunny'

/** A blue square of 32 x 32 pixels. */
const picture = Buffer.from('0AIAnQEqIAAgAAGHCIWFiJmEiAgCAnWqA/gCCCEpnnD+771X/sHf0Hf0Hf6pn/ylXgsbm+A=', 'base64')

/** A video of any length, in seconds, that shows one picture all the time. */
export const stillVideo = async (seconds: number) => {
  const target = new BufferTarget()
  const output = new Output({ format: new Mp4OutputFormat(), target })
  const source = new EncodedVideoPacketSource('vp8')
  output.addVideoTrack(source)
  await output.start()
  const decoderConfig = { codec: 'vp8', codedWidth: 32, codedHeight: 32 }
  await source.add(new EncodedPacket(picture, 'key', 0, seconds), { decoderConfig })
  await output.finalize()
  return Buffer.from(target.buffer!)
}
