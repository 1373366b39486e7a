import { openDocument as openOnDevice } from '@/runtime/device/files'
import { showModal } from '@/runtime/dialogs'
import { CalledOff, openPage } from '@/runtime/pages'
import { t } from './labels'
import { userWatermark } from './watermark'
import { reading } from './writes'

/**
 * Opens a document that the app has fetched: a PDF in the app's own viewer, with the user's watermark over it, any other
 * in the program that the device has for it.
 */
export const openDocument = async (file: Blob, name: string) => {
  if (/\.pdf$/i.test(name) || file.type === 'application/pdf') {
    const { text: txt, ...look } = userWatermark()
    // The viewer gives the address back when it closes.
    const url = URL.createObjectURL(file)
    const { arrived } = await openPage('/pages/kbartical-detail/pdf-preview', { title: name, url, txt, ...look })
    if (!arrived) URL.revokeObjectURL(url)
  } else if (!(await openOnDevice(file, name))) {
    await showModal({
      title: t('LBL_ATTCHMENT_ERR_NO_APPLICATION'),
      content: t('LBL_ATTCHMENT_ERR_NO_OFFICE'),
      showCancel: false,
    })
  }
}

/** Fetches a document and opens it, unless the user has left the page that asked by then. */
export const openDownload = async (fetchFile: () => Promise<Blob>, name: string) => {
  const file = await reading(fetchFile).catch((failure: unknown) => {
    if (!(failure instanceof CalledOff)) throw failure
  })
  if (file) await openDocument(file, name)
}
