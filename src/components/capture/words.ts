import { locale } from '@/core/labels'

const words = (chinese: string, english: string) => (locale.value === 'en' ? english : chinese)

/** Texts that the label catalogue lacks. */
export const captureWords = {
  none: () => words('无', 'None'),
  reading: () => words('正在加载', 'Loading'),
  locating: () => words('获取定位信息中', 'Getting your position'),
  noPosition: () => ({
    title: words('获取位置信息失败', 'Your position is not known'),
    content: words('请打开手机定位权限', 'Please allow the app to use your location'),
  }),
  noCamera: () => words('没有可用的摄像头', 'There is no camera to use'),
  tooMany: (most: number) => words(`最多只能选择${most}张图片或视频`, `No more than ${most} can be chosen`),
}
