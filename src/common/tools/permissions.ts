import { app } from '@/platform/app'
import { dial } from '@/platform/device/dial'
import { type Permission, permissions } from '@/platform/device/permissions'
import { showModal } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { appConfig } from '@/settings'

/** Android's names, each also the key of its counter: 1 and 2 count accepted explanations, 3 the system's yes. */
const ANDROID = {
  RECORD_AUDIO: 'microphone',
  CAMERA: 'camera',
  READ_EXTERNAL_STORAGE: 'photos',
  CALL_PHONE: 'phone',
} as const satisfies Record<string, Permission>

type AndroidName = keyof typeof ANDROID

const MICROPHONE = '语音聊天功能需要麦克风权限才能使用，请在授权对话框中允许麦克风权限'
const VIDEO = '视频聊天功能需要麦克风权限才能使用，请在授权对话框中允许摄像头权限'
const ALBUM = '需要访问你的存储设备来选择图片和存储，请在授权对话框中允许相册权限'
const PHOTO = '拍照功能需要相机权限才能进行拍照和存储，请在授权对话框中允许相机权限'
const DIAL = '该应用需要使用你的电话，以便进行拨打电话聊天'

/** Tells once or twice why the app needs the right. False when the person wants to hear no more of it. */
export async function checkCallpermisionAuth(name: AndroidName, text = '') {
  const accepted = storage.get(name) ?? 0
  if (accepted >= 2) return true
  const isAccepted = (await ask({ content: text || '获取权限' })) === true
  if (isAccepted) storage.set(name, accepted + 1)
  rememberWayOut(isAccepted)
  return isAccepted
}

/** Asks the system; on Android the person first hears why. */
export async function permisionAuth(name: string, text = '') {
  if (app.platform !== 'android') {
    const permission = { record: 'microphone', camera: 'camera' }[name] as Permission | undefined
    return permission ? askDirectly(permission) : true
  }
  const key = name as AndroidName
  if (!(await checkCallpermisionAuth(key, text))) return false
  const isGranted = (await permissions.ask(ANDROID[key])) === 'granted'
  storage.set(key, isGranted ? 3 : 0)
  // The right may also have been taken back in the phone's settings: then no explanation came before.
  if (!isGranted) rememberWayOut(true)
  return isGranted
}

export const checkCallAuth = () => permisionAuth(isAndroid() ? 'RECORD_AUDIO' : 'record', MICROPHONE)

export const checkCallAuth2 = () => permisionAuth(isAndroid() ? 'CAMERA' : 'camera', VIDEO)

/** Before pictures are chosen (`album`) or taken. A browser asks by itself. */
export async function checkphotoLibrary(kind: string) {
  if (app.platform === 'web') return true
  if (app.platform === 'ios') return askDirectly('camera')
  return kind === 'album'
    ? checkCallpermisionAuth('READ_EXTERNAL_STORAGE', ALBUM)
    : checkCallpermisionAuth('CAMERA', PHOTO)
}

/** Dials; without a number the customer service. */
export async function calltel(number = appConfig.servicePhone) {
  if (await permisionAuth('CALL_PHONE', DIAL)) dial(number)
}

export const gotoAppPermissionSetting = permissions.openSettings

/** After a refused check: where the system has said no, the phone's settings are the way out. Always false, like the check. */
export async function offerSettings(content: string): Promise<false> {
  if (storage.get('permissionID') !== 1) return false
  const isWanted = await ask({ content, cancelText: '下次设置', confirmText: '去设置' })
  if (isWanted) await permissions.openSettings()
  else rememberWayOut(false)
  return false
}

/** The question ends with the page on which it came up. */
const ask = (question: Parameters<typeof showModal>[0]) =>
  showModal({ title: '温馨提示', signal: pages.top?.gone, ...question })

async function askDirectly(permission: Permission) {
  const isGranted = (await permissions.ask(permission)) === 'granted'
  rememberWayOut(!isGranted)
  return isGranted
}

/** After a refusal the pages read from `permissionID` whether the phone's settings are the way out. */
const rememberWayOut = (leadsToSettings: boolean) => storage.set('permissionID', leadsToSettings ? 1 : 0)

const isAndroid = () => app.platform === 'android'

const PICTURES = '需要访问你的存储设备来选择图片和存储，请在授权对话框中允许相册权限'

/** Asked before the phone's album opens, or its camera beside it; a no is followed by the way to the settings. */
export const mayPickPictures = async (kind: 'album' | 'camera' = 'album') =>
  (await checkphotoLibrary(kind)) || offerSettings(PICTURES)
