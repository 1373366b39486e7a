import { registerMp3Encoder } from '@mediabunny/mp3-encoder'
import { BufferTarget, MediaStreamAudioTrackSource, Mp3OutputFormat, Output } from 'mediabunny'

registerMp3Encoder()

/** Enough for a voice: a minute takes half a megabyte. */
const bitrate = 64_000

/** Writes what a microphone hears as MP3; the encoder runs in a web worker. */
export const encodeMp3 = async (track: MediaStreamTrack) => {
  const target = new BufferTarget()
  const output = new Output({ format: new Mp3OutputFormat(), target })
  const source = new MediaStreamAudioTrackSource(track as MediaStreamAudioTrack, { codec: 'mp3', bitrate })
  const broken = source.errorPromise
  broken.catch(() => {})
  output.addAudioTrack(source)
  await output.start()
  return {
    async finish() {
      await Promise.race([output.finalize(), broken])
      return new Blob([target.buffer!], { type: 'audio/mpeg' })
    },
    drop: () => output.cancel(),
  }
}
