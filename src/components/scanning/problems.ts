/*
 * Turns scanning failures into text for the user. An error is looked up by its `name`, and a name
 * outside the table gets a general text.
 */
import { locale, t } from '@/core/labels'

const inLanguage = (chinese: string, english: string) => (locale.value === 'en' ? english : chinese)

/**
 * Functions rather than strings, so the text is made when the problem occurs, in the language set
 * by then.
 */
const byName: Record<string, () => string> = {
  NotAllowedError: () => t('LBL_ACCESS_RIGHT_CAMERA_ALBUM'),
  NotFoundError: () => inLanguage('此设备没有摄像头', 'This device has no camera'),
  NotReadableError: () => inLanguage('摄像头正被其他应用使用', 'Another app is using the camera'),
  NotSupportedError: () =>
    inLanguage('浏览器仅允许安全连接（https）使用摄像头', 'The browser allows the camera only over a secure connection (https)'),
  // The reader's code did not come.
  TypeError: () => '请检查网络是否正常！',
}

/** Why there is no picture, for the user. */
export const cameraProblem = (error: unknown) =>
  byName[(error as Error).name]?.() ?? inLanguage('无法打开扫码', 'The scanner does not open')

export const noCodeFound = () => inLanguage('图片中未识别到条码', 'No code found in this picture')
