/** What the build was told for phones. A service whose key is missing is not offered. */
export const shellSettings = {
  /** The store that this build is for. */
  channel: '',
  /** The app's id at WeChat. */
  wechatId: '',
  /** Where WeChat comes back to on iPhones. */
  wechatLink: '',
  hasPush: false,
}
