import { TOOLS } from '@/common/tools'

const MICROPHONE = '语音聊天功能需要麦克风权限才能使用，请在授权对话框中允许麦克风权限'

export const mayRecord = async () => (await TOOLS.checkCallAuth()) || TOOLS.offerSettings(MICROPHONE)
