import { atDevice } from '../pages'
import { shell } from './shell'

export interface FileChoice {
  /** Kinds as the chooser of a browser names them: "image/*", ".pdf". */
  accept: string
  multiple?: boolean
  /** Opens the phone's camera instead; browsers without such an app choose among files. */
  camera?: boolean
}

/** Opens the device's own chooser, which must follow a tap; no files when the user leaves it. */
export const chooseFiles = ({ accept, multiple = false, camera }: FileChoice): Promise<File[]> =>
  atDevice(
    () =>
      new Promise((resolve) => {
        const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple })
        if (camera) input.capture = 'environment'
        const end = () => {
          input.remove()
          resolve([...(input.files ?? [])])
        }
        input.onchange = end
        input.oncancel = end
        // Some browsers forget a chooser that stands on no page.
        input.hidden = true
        document.body.append(input)
        input.click()
      }),
  )

/**
 * Hands a document to the program that there is for it. False when there is none; browsers, which keep the document for
 * the user to open, keep that to themselves.
 */
export const openDocument = async (file: Blob, name: string): Promise<boolean> => {
  if (shell) return shell.openDocument(file, name)
  const href = URL.createObjectURL(new Blob([file], { type: 'application/octet-stream' }))
  Object.assign(document.createElement('a'), { href, download: name }).click()
  setTimeout(() => URL.revokeObjectURL(href), 60_000)
  return true
}
