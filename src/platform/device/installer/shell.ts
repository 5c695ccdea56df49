import { FileTransfer, type FileTransferError } from '@capacitor/file-transfer'
import { Directory, Filesystem } from '@capacitor/filesystem'
import { FileOpener } from '@capacitor-community/file-opener'
import { phone } from '@/platform/shell/phone'
import type { Installer } from '.'

/** The keep-alive service has the first. */
const NOTICE = 2
const PACKAGE = 'application/vnd.android.package-archive'

export const installer: Installer = {
  async download(address, onProgress) {
    const { uri } = await Filesystem.getUri({ path: 'velqa.apk', directory: Directory.Cache })
    const progress = await FileTransfer.addListener('progress', ({ url, bytes, contentLength }) => {
      if (url === address && contentLength > 0) onProgress(bytes / contentLength)
    })
    try {
      await FileTransfer.downloadFile({ url: address, path: uri, progress: true })
      return { status: 200, path: uri }
    } catch (error) {
      // Without a status nothing was heard of the server, and it can be tried again.
      const status = (error as { data?: FileTransferError }).data?.httpStatus
      return status ? { status, path: '' } : undefined
    } finally {
      progress.remove()
    }
  },

  /** The phone takes over from here, and does not tell what the person answers. */
  async install(path) {
    try {
      await FileOpener.open({ filePath: path, contentType: PACKAGE })
      return true
    } catch (error) {
      console.warn(error)
      return false
    }
  },

  tell: ({ text: content, percent }) =>
    phone.showNotice({ id: NOTICE, channelId: 'update', channelName: '版本更新', title: 'Velqa', content, percent }),
  clear: () => phone.hideNotice({ id: NOTICE }),
}
