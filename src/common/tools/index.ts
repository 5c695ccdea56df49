import { generateSignature, generateUniqueId, jsonSafeReplacer } from '@/common/api/signing'
import { app } from '@/platform/app'
import { pages } from '@/platform/pages/stack'
import { setBaseImage, setBaseNewImage, setBaseUrl } from './addresses'
import { outputConsole } from './console'
import { back, openUrl } from './navigation'
import { hideLoading, showLoading, showToast } from './notices'
import {
  calltel,
  checkCallAuth,
  checkCallAuth2,
  checkCallpermisionAuth,
  checkphotoLibrary,
  gotoAppPermissionSetting,
  offerSettings,
  permisionAuth,
} from './permissions'
import { setPicSize, showImage } from './pictures'
import { getStorage, setStorage } from './store'
import { utf16toEntities } from './texts'
import { gteChatTime, TimeRanges } from './times'

/** Small things that every page may need. */
export const TOOLS = {
  showToast,
  showLoading,
  hideLoading,
  openUrl,
  back,
  setPageTitle: pages.setTitle,

  setBaseImage,
  setBaseNewImage,
  setBaseUrl,
  showImage,
  setPicSize,

  permisionAuth,
  checkCallpermisionAuth,
  checkCallAuth,
  checkCallAuth2,
  checkphotoLibrary,
  gotoAppPermissionSetting,
  offerSettings,
  calltel,

  getStorage,
  setStorage,

  gteChatTime,
  TimeRanges,
  utf16toEntities,

  generateSignature,
  generateUniqueId,
  jsonSafeReplacer,
  outputConsole,
  checkIOS: () => app.platform === 'ios',
  is_weixin: () => app.insideWechat,
}
