/** What carries a call. Each line has requests and frames of its own. */
export const lines = {
  netease: {
    paths: 'rtc/CallLog',
    create: 'createV2',
    called: 'yunxin_called',
    cancelled: 'yunxin_call_cancel',
    lastMinute: 'yunxin_last_minute',
  },
  qiniu: {
    paths: 'rtc/QiniuRtc',
    create: 'create',
    called: 'qn_called',
    cancelled: 'rtc_call_cancel',
    lastMinute: 'rtc_last_minute',
  },
  tencent: {
    paths: 'rtc/Tencent',
    create: 'create',
    called: 'tx_called',
    cancelled: 'rtc_call_cancel',
    lastMinute: 'rtc_last_minute',
  },
} as const

/**
 * The keys of the table: netease, qiniu or tencent. A further entry widens this type by itself,
 * but its requests are answered only once `calls` in index.ts spreads its paths too. The menu
 * below is a list of its own with four entries, one of them for video, and does not follow the
 * table.
 */
export type Line = keyof typeof lines

/** The lines as the call box offers them. */
export const menu = [
  { type: 1, name: '网络通话1', icon: '/static/images/ico_call_yunxin.png', is_select: 1 },
  { type: 2, name: '网络通话2', icon: '/static/images/ico_call_qny.png', is_select: 0 },
  { type: 3, name: '网络通话3', icon: '/static/images/ico_call_tx.png', is_select: 0 },
  { type: 4, name: '视频通话', icon: '/static/images/ico_call_video.png', is_select: 0 },
].map((entry) => ({
  ...entry,
  show: 1,
  describe: '您的隐私全程保护中，请放心使用！',
  prompt: entry.type === 4 ? '请在光线好的地方拨打' : '如果无法接通，可换一条线路',
}))
