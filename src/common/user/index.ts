import { allowScreenshots } from '@/platform/device/screen'
import { birthday, getToken, getUserInfo, jpushbine, loginModal, setUserInfoStorage, updateUserInfo } from './account'
import { chatVerify, getChatUserInfo, getintegralPop } from './chat'
import { registeredSource } from './install'
import { getWebsocketisOnline } from './onlineCheck'
import { addSlideClickCount, createFrontLog, createPageVisitorTime, createUserPath } from './reports'
import { onPlay, onRoomPlay, onRoomPlayvolume, stopPlay, stopRoomPlay } from './sounds'
import { __init, appsystemInit, determineGetsystem, getsystem } from './startup'
import { session } from './state'
import { closeNativeObjView, createView } from './tabGuard'
import { getNoMessageCount } from './unread'

/** Who uses this install, what the service has turned on for them, and what is done on their behalf. */
export const $user = Object.assign(session, {
  // Start-up
  __init,
  determineGetsystem,
  getsystem,
  appsystemInit,
  registeredSource,

  // Account
  getToken,
  loginModal,
  setUserInfoStorage,
  updateUserInfo,
  getUserInfo,
  birthday,
  jpushbine,

  // Messages
  getNoMessageCount,
  getWebsocketisOnline,
  chatVerify,
  getChatUserInfo,
  getintegralPop,

  // Reports
  createPageVisitorTime,
  createUserPath,
  createFrontLog,
  addSlideClickCount,

  // Device
  onPlay,
  stopPlay,
  onRoomPlay,
  stopRoomPlay,
  onRoomPlayvolume,
  setScreenShotEnable: allowScreenshots,
  createView,
  closeNativeObjView,
})
