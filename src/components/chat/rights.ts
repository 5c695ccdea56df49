import { TOOLS } from '@/common/tools'
import { openSettings } from '@/platform/device/permissions'
import { showModal } from '@/platform/messages'
import { storage } from '@/platform/storage'

const MICROPHONE = '语音聊天功能需要麦克风权限才能使用，请在授权对话框中允许麦克风权限'
const PICTURES = '需要访问你的存储设备来选择图片和存储，请在授权对话框中允许相册权限'

export const mayRecord = async () => (await TOOLS.checkCallAuth()) || offerSettings(MICROPHONE)

export const mayPickPictures = async () => (await TOOLS.checkphotoLibrary('album')) || offerSettings(PICTURES)

/** Where the system has said no, the phone's settings are the way out. */
async function offerSettings(content: string): Promise<false> {
  if (storage.get('permissionID') !== 1) return false
  const isWanted = await showModal({ title: '温馨提示', content, cancelText: '下次设置', confirmText: '去设置' })
  if (isWanted) await openSettings()
  else storage.set('permissionID', 0)
  return false
}
