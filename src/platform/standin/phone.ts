import { reactive, watch } from 'vue'
import { app } from '@/platform/app'
import { type NetworkType, setNetwork } from '@/platform/device/network'
import type { Permission, PermissionAnswer } from '@/platform/device/permissions'
import type { WechatCard } from '@/platform/vendors/wechatCards'

const KEY = 'window'

/** What this window pretends to be and to have. Remembered until it is closed. */
export interface Phone {
  platform: typeof app.platform
  version: string
  channel: string
  wechat: boolean
  qq: boolean
  onetap: boolean
  insideWechat: boolean
  desktop: boolean
  network: NetworkType
  /** What WeChat's own menu would send. */
  card?: WechatCard
  /** What was answered to the system's questions; what is missing was never asked. */
  permissions: Partial<Record<Permission, PermissionAnswer>>
}

// A browser hands a window that another one opens a copy of that one's store: it is a phone of its own all the same.
if (window.opener && history.length === 1 && !isReload()) sessionStorage.clear()

const remembered = sessionStorage.getItem(KEY)

export const isFirstLoad = remembered === null

export const phone: Phone = reactive(remembered ? JSON.parse(remembered) : readAddress())

function isReload() {
  const [load] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  return load?.type === 'reload'
}

function readAddress(): Phone {
  const asked = new URLSearchParams(location.search)
  const platform = asked.get('as')
  return {
    platform: platform === 'ios' || platform === 'web' ? platform : 'android',
    version: asked.get('version') ?? app.version,
    channel: asked.get('channel') ?? '',
    wechat: true,
    qq: true,
    onetap: false,
    insideWechat: false,
    desktop: false,
    network: 'wifi',
    permissions: {},
  }
}

/** Makes the app see this phone, now and after every change. */
export function startPhone() {
  watch(
    phone,
    ({ platform, version, channel, insideWechat, desktop, network }) => {
      sessionStorage.setItem(KEY, JSON.stringify(phone))
      Object.assign(app, { platform, version, channel, insideWechat, isDesktop: desktop })
      setNetwork(network)
    },
    { immediate: true, deep: true, flush: 'sync' },
  )

  const send = window.fetch
  window.fetch = (...request) =>
    phone.network === 'none' ? Promise.reject(new TypeError('There is no network')) : send(...request)

  const upload = XMLHttpRequest.prototype.send
  XMLHttpRequest.prototype.send = function (body) {
    if (phone.network !== 'none') return upload.call(this, body)
    for (const name of ['error', 'loadend']) setTimeout(() => this.dispatchEvent(new ProgressEvent(name)))
  }
}
