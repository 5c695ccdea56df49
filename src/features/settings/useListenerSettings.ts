import { computed, reactive, shallowRef } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import type { PagePath } from '@/common/routes'
import { $store } from '@/common/store'
import { onReconnect } from '@/common/use/onReconnect'
import { $user } from '@/common/user'
import { whileSignedIn } from '@/common/user/whileSignedIn'
import { onShow } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'

const Summary = shape({
  user_label: 'text',
  other: 'text',
  minuteCallPrice: 'text',
  price: 'text',
  call_price: 'text',
})
type Summary = Shaped<typeof Summary>

interface Row {
  text: string
  path: PagePath
  /** What the service says of it. */
  value?: keyof Summary
}

const personal: Row[] = [
  { text: '基本资料', path: 'pages/module_my/qsinformation' },
  { text: '我的标签', path: 'pages/module_my/mylabel', value: 'user_label' },
  { text: '经历，资质', path: 'pages/module_my/userinfo' },
  { text: '其他资料', path: 'pages/module_my/otheruserinfo', value: 'other' },
  { text: '声音签名', path: 'pages/module_my/voice' },
  { text: '自动回复', path: 'pages/module_my/autorep' },
  { text: '快捷回复（常用语）', path: 'pages/module_my/fastrep' },
  { text: '引导语', path: 'pages/module_my/introducer' },
]

const services: Row[] = [
  { text: '按分钟通话', path: 'pages/module_my/minute_call', value: 'minuteCallPrice' },
  { text: '文字服务', path: 'pages/module_my/services', value: 'price' },
  { text: '通话服务', path: 'pages/module_my/callsetup', value: 'call_price' },
]

/** All settings of a listener, each with its present state. */
export function useListenerSettings() {
  const summary = shallowRef<Summary>()
  const packages = shallowRef<{ package?: boolean; package_first?: boolean }>()
  const isListener = computed(() => Number($user.userinfo.identity_id) >= 1)

  const packageRow = computed(() => ({
    text: '套餐服务',
    path: (packages.value?.package_first
      ? 'pages/module_utterance/package_open'
      : 'pages/module_my/set_server') satisfies PagePath as PagePath,
    query: { type: 'taocan' },
    title: packages.value && isListener.value ? (packages.value.package ? '去开通' : '已设置') : '',
  }))

  function read() {
    if (!$user.userinfo.id || !$user.token) return
    readSummary()
    if (isListener.value) readPackages()
  }
  onShow(read)
  onReconnect(read)
  async function readSummary() {
    const reply = await whileSignedIn(api.POSTGETLISTENERSETUP({}, Summary))
    summary.value = reply?.data ?? summary.value
  }
  async function readPackages() {
    const reply = await whileSignedIn(api.POSTGETSERVICESTATUS({}, { package: 'flag', package_first: 'flag' }))
    packages.value = reply?.data ?? packages.value
  }

  const withTitle = (row: Row) => ({
    ...row,
    query: undefined,
    title: (row.value && summary.value?.[row.value]) ?? '',
  })

  return reactive({
    title: computed(() => (isListener.value ? '倾听师设置' : '倾听者设置')),
    groups: computed(() => [
      { title: '个人设置', rows: personal.map(withTitle) },
      ...($store.hide_payment_ios ? [] : [{ title: '服务设置', rows: [...services.map(withTitle), packageRow.value] }]),
    ]),
    async open({ path, query }: { path: PagePath; query?: Record<string, string> }) {
      if (await $user.loginModal()) await pages.push(path, query)
    },
  })
}
