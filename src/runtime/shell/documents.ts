import { FileOpener } from '@capacitor-community/file-opener'
import { Directory, Filesystem } from '@capacitor/filesystem'
import { atDevice } from '../pages'

const base64Of = (file: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result).replace(/^.*?base64,/, ''))
    reader.onerror = () => reject(reader.error!)
    reader.readAsDataURL(file)
  })

/** False when the phone has no program for it. The name is the server's, and must not choose the folder. */
export const openDocument = async (file: Blob, name: string) => {
  const path = `documents/${name.replace(/^\.+|[/\\%#?]/g, '_') || 'document'}`
  try {
    const data = await base64Of(file)
    const { uri } = await Filesystem.writeFile({ path, data, directory: Directory.Cache, recursive: true })
    await atDevice(() => FileOpener.open({ filePath: uri, openWithDefault: true }))
    return true
  } catch {
    return false
  }
}
