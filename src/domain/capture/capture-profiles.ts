/** Makes a large picture smaller: above so many bytes, to a share of its width and height. */
export interface Shrinking {
  above: number
  to: number
}

/** What differs between those who take photos and videos. */
export interface CaptureProfile {
  /** How many files one pick from the album may bring, with so many there already. */
  most: (shown: number, limit?: number) => number
  photoName: () => string
  videoName: string
  /** Before and after the photo is stamped. */
  shrinkBefore?: Shrinking
  shrinkAfter: Shrinking
  /** Who takes a photo with the camera reads that his position can't be had. */
  tellsLostPosition: boolean
  /** Photos of the camera get no stamp, whatever the user's settings say. */
  unstamped?: boolean
  /** The album offers no videos, and the server is told the true size of its photos. */
  photosOnly?: boolean
}

const large = { above: 5_242_880, to: 0.5 }

export const taskLogFiles = 4

export const captureProfiles = {
  panel: {
    most: (shown, limit) => (limit === undefined ? 5 : Math.max(1, limit - shown)),
    photoName: () => `IMAG_${Date.now()}.jpg`,
    videoName: 'video.mp4',
    shrinkAfter: large,
    tellsLostPosition: true,
  },
  taskLog: {
    most: (shown) => taskLogFiles - shown,
    photoName: () => '来源图片.png',
    videoName: '视频.mp4',
    shrinkBefore: { above: 307_200, to: 0.6 },
    shrinkAfter: { above: 2_097_152, to: 0.3 },
    tellsLostPosition: false,
  },
  checkItem: {
    most: () => 6,
    photoName: () => '来源图片.png',
    videoName: 'video.mp4',
    shrinkAfter: large,
    tellsLostPosition: true,
    photosOnly: true,
  },
  signIn: {
    most: () => 1,
    photoName: () => `IMAG_${Date.now()}.jpg`,
    videoName: 'video.mp4',
    shrinkAfter: { above: 1_048_576, to: 0.5 },
    tellsLostPosition: false,
    unstamped: true,
  },
} satisfies Record<string, CaptureProfile>
