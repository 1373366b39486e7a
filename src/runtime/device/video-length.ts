import { BlobSource, Input, MATROSKA, MP4, QTFF, WEBM } from 'mediabunny'

/** In seconds, read from the file itself: browsers tell none of what they can't play or have just recorded. */
export const videoLength = async (video: Blob) => {
  const input = new Input({ source: new BlobSource(video), formats: [MP4, QTFF, WEBM, MATROSKA] })
  try {
    return await input.computeDuration()
  } finally {
    input.dispose()
  }
}
