import { BlobSource, Input, MATROSKA, MP4, QTFF, WEBM } from 'mediabunny'

/** In seconds, read from the file itself: browsers report none if they can't play it or have just recorded it. */
export const videoLength = async (video: Blob) => {
  const input = new Input({ source: new BlobSource(video), formats: [MP4, QTFF, WEBM, MATROSKA] })
  try {
    return await input.computeDuration()
  } finally {
    input.dispose()
  }
}
