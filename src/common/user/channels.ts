import type { app } from '@/platform/app'

/** The stores that the app is installed from; the service knows them by their place. */
const channelList = [
  '',
  'xiaomi',
  'oppo',
  'huawei',
  'apple',
  'vivo',
  'huaweiads',
  'meiyouXCX',
  'CCP',
  'meiyouapp',
  'tencentApp',
  'baiduApp',
  'mzj',
  'mxw',
  'txmp',
  'google',
  'rongyao',
  'Samsung',
  'douyinApp',
  'weizi',
  'weizi',
  'weizi',
  'wangyiApp',
  'wangyiXiaoChengXu',
  'xinlangweboApp',
  'baiduXcx',
  'kaopushiwan',
  'haishiApp',
]

const APPLE = 4

/** Nothing when the install tells no store, or one that the service doesn't know. */
export function channelOf({ platform, channel }: Pick<typeof app, 'platform' | 'channel'>) {
  if (platform === 'ios') return APPLE
  const place = channelList.lastIndexOf(channel)
  return place > 0 ? place : undefined
}

/** Stores that allow no reading of a phone's own numbers. */
export const discreetChannels = [1, 2, 3, 5, 11, 16, 17, 18]
