import { inLanguage } from '@/core/labels'

/** Texts that the label catalogue lacks. */
export const captureWords = {
  none: () => inLanguage('无', 'None'),
  reading: () => inLanguage('正在加载', 'Loading'),
  locating: () => inLanguage('获取定位信息中', 'Getting your position'),
  noPosition: () => ({
    title: inLanguage('获取位置信息失败', 'Your position is not known'),
    content: inLanguage('请打开手机定位权限', 'Please allow the app to use your location'),
  }),
  noCamera: () => inLanguage('没有可用的摄像头', 'There is no camera to use'),
  emptyFile: () => inLanguage('不能上传空文件', 'An empty file cannot be uploaded'),
  unsent: (arePictures: boolean) => ({
    title: arePictures
      ? inLanguage('有照片或视频未能上传', 'A photo or video could not be uploaded')
      : inLanguage('有附件未能上传', 'A file could not be uploaded'),
    content: inLanguage('不带它继续提交吗？', 'Send without it?'),
  }),
  tooMany: (most: number) => inLanguage(`最多只能选择${most}张图片或视频`, `No more than ${most} can be chosen`),
}
