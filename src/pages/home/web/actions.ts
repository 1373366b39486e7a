import type { PageActions } from '@/components/common/web/messages'
import { openDownload } from '@/core/documents'
import { decoded } from '@/core/utils'
import { fileUrlWithToken, isKnownAddress } from '@/core/web-address'
import { textOf } from '@/domain/texts'
import { showPictures } from '@/runtime/device/viewer'
import { download } from '@/runtime/download'
import { goBack, openPage } from '@/runtime/pages'
import { openSr, openTask, openWo } from '@/store/open-record'

/** What every hosted page may ask for. */
export const pageActions: PageActions = {
  goBack: () => void goBack(),
  toSrDetail: ({ srId }) => openSr(textOf(srId)),
  toWoDetail: ({ woId }) => openWo({ woId: textOf(woId) }),
  toWoopDetail: ({ woopId }) => openTask({ woopId: textOf(woopId) }),
}

const previewImage = (current: string, urls: unknown) => {
  const pictures = Array.isArray(urls) ? urls.map(textOf) : [current]
  return showPictures(pictures, Math.max(0, pictures.indexOf(current)))
}

/** Opens a file of the servers that the app works with. Pages know no file on the device: the app names them none. */
const openFile = async (filePath: string) => {
  if (!isKnownAddress(filePath)) return
  await openDownload(
    () => download(fileUrlWithToken(filePath), { accept: isKnownAddress }),
    decoded(new URL(filePath).pathname.split('/').at(-1)!),
  )
}

/** What a page that fills the screen may ask for, too. */
export const fullPageActions: PageActions = {
  ...pageActions,
  toWoopDetail: ({ woopId, operable }) =>
    openTask({ woopId: textOf(woopId) }, { operable: operable === false ? false : undefined }),
  toCreateSr: ({ sourceData }) => openPage('/pages/tova-create/view/create-sr', { sourceData }),
  toCreateWo: ({ sourceData }) => openPage('/pages/tova-create/view/create-wo', { sourceData }),
  previewImage: ({ current, urls }) => previewImage(textOf(current), urls),
  openDocument: ({ filePath }) => openFile(textOf(filePath)),
}
