import { TOOLS } from '@/common/tools'

const MICROPHONE = '语音聊天功能需要麦克风权限才能使用，请在授权对话框中允许麦克风权限'

let asking: Promise<boolean> | undefined

/** Whoever holds the button again while the phone is still answering is not asked a second time. */
export function mayRecord() {
  asking ??= ask().finally(() => {
    asking = undefined
  })
  return asking
}

const ask = async () => (await TOOLS.checkCallAuth()) || TOOLS.offerSettings(MICROPHONE)
