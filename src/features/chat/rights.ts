import { TOOLS } from '@/common/tools'

const MICROPHONE = '语音聊天功能需要麦克风权限才能使用，请在授权对话框中允许麦克风权限'
const PICTURES = '需要访问你的存储设备来选择图片和存储，请在授权对话框中允许相册权限'

export const mayRecord = async () => (await TOOLS.checkCallAuth()) || TOOLS.offerSettings(MICROPHONE)

export const mayPickPictures = async () => (await TOOLS.checkphotoLibrary('album')) || TOOLS.offerSettings(PICTURES)
