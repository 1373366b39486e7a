import { atDevice } from '../pages'
import { shell } from './shell'

export interface FileChoice {
  /** As the `accept` attribute of a file input: "image/*", ".pdf". */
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
        // Some browsers drop a file input that is not in the document.
        input.hidden = true
        document.body.append(input)
        input.click()
      }),
  )

/**
 * Opens a document in the program that the device has for it; false when there is none. A browser downloads it, and is
 * never false.
 */
export const openDocument = async (file: Blob, name: string): Promise<boolean> => {
  if (shell) return shell.openDocument(file, name)
  const href = URL.createObjectURL(new Blob([file], { type: 'application/octet-stream' }))
  Object.assign(document.createElement('a'), { href, download: name }).click()
  setTimeout(() => URL.revokeObjectURL(href), 60_000)
  return true
}
