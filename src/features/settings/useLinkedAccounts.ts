import { computed, ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { showModal } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'

const IS_BOUND = '已绑定'

const Account = shape({ number: 'text?', title: 'text', state: 'number', phone: 'text?' })

/** The account's number, and the phone and password that open it. */
export function useLinkedAccounts() {
  const account = ref<Shaped<typeof Account>>({ title: '' })

  async function readAccount() {
    const reply = await api.POSTSETUCONTENT({}, Account)
    if (reply?.data) account.value = reply.data
    return reply?.data
  }
  const { state, load } = usePageLoad(readAccount, { needsLogin: true })

  async function openPhone() {
    if (!(await $user.loginModal())) return
    await pages.push(account.value.title === IS_BOUND ? 'pages/module_my/bind_phone' : 'pages/module_my/set_phone')
  }

  async function openPassword() {
    if (!(await $user.loginModal())) return
    if (account.value.phone) await pages.push('pages/module_my/set_pwd')
    else await showModal({ title: '温馨提示', content: '设置密码前请先绑定手机号！', showCancel: false })
  }

  return {
    state,
    load,
    number: computed(() => account.value.number),
    list: computed(() => [
      { label: '手机号', state: account.value.title, open: openPhone },
      { label: '登录密码', state: account.value.state === 1 ? '更改密码' : '设置密码', open: openPassword },
    ]),
  }
}
