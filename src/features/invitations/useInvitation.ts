import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { setBaseImage } from '@/common/tools/addresses'
import { useLayers } from '@/common/use/useLayers'
import { usePageStay } from '@/common/use/usePageStay'
import { $user } from '@/common/user'
import { usePoster } from '@/features/posters/usePoster'
import { app } from '@/platform/app'
import { copyText } from '@/platform/device/clipboard'
import { showToast } from '@/platform/messages'
import { onShow, usePage } from '@/platform/pages/page'
import { storage } from '@/platform/storage'
import { wechatCards } from '@/platform/vendors/wechatCards'
import { appConfig } from '@/settings'
import { drawInvitation } from './drawInvitation'

const PAGE = 'pages/module_my/invite'
const Own = shape({ invite_code: 'text', mini_invite_code: 'text?' })
const Config = {
  poster_image: 'text?',
  public_title: 'text',
  public_description: 'text',
  public_icon: 'text?',
} as const
const Signature = {
  debug: 'flag',
  appId: 'text',
  timestamp: 'number!',
  nonceStr: 'text',
  signature: 'text',
} as const

/** Both ends of an invitation: whoever has opened somebody's link reads what they get, everybody else can invite. */
export function useInvitation() {
  const { query } = usePage<'pages/module_my/invite'>()
  usePageStay(() => 'module_my/invite')
  /** The invite code of whoever brought the person here; the log-in passes it on. People rarely open their own link. */
  const sharecode = ref(query.invite_code ?? '')
  const own = shallowRef<Shaped<typeof Own>>()
  const config = shallowRef<Shaped<typeof Config>>()
  const { layer, isOpen } = useLayers<'share' | 'poster' | 'hint'>()
  const posterAddress = ref('')

  async function readOwn() {
    const isSignedIn = Boolean($user.getToken())
    const reply = isSignedIn ? await api.POSTINVITECODE({ mini_path: PAGE }, Own) : undefined
    if (isSignedIn && !reply?.data) return
    own.value = reply ? reply.data : undefined
    sharecode.value = query.invite_code && query.invite_code !== own.value?.invite_code ? query.invite_code : ''
    if (sharecode.value) storage.set('sharecode', sharecode.value)
    else storage.remove('sharecode')
  }

  async function readConfig() {
    const reply = await api.POSTCONFIG({}, Config)
    if (reply?.data) config.value = reply.data
  }

  /** The person's own invite code has not come: without it they would get no reward for the invitation. */
  const lacksCode = () => Boolean($user.getToken()) && !own.value?.invite_code
  /** WeChat's own menu passes the page on as this person's invitation. */
  let isInMenu = false

  onShow(async () => {
    await Promise.all([readOwn(), readConfig()])
    if (app.insideWechat) await offerCard()
  })

  async function offerCard() {
    isInMenu = false
    if (!config.value) await readConfig()
    if (!config.value || lacksCode()) return
    const reply = await api.POSTJSSDK({ url: `${appConfig.baseUrl}/${PAGE}` }, Signature)
    if (!reply?.data) return
    const { public_title: title, public_description: desc, public_icon } = config.value
    const link = `${appConfig.baseUrl}/${PAGE}?invite_code=${own.value?.invite_code ?? ''}`
    isInMenu = await wechatCards.offer({ title, desc, link, imgUrl: setBaseImage(public_icon) }, reply.data)
  }

  async function shareLink() {
    if (lacksCode()) await readOwn()
    if (lacksCode()) return showToast('邀请码获取失败，请稍后重试')
    if (app.insideWechat) {
      if (!isInMenu) await offerCard()
      if (!isInMenu) return showToast('暂时无法分享，请稍后重试')
      layer.value = 'hint'
      return
    }
    const link = `${appConfig.shareUrl}/${PAGE}?invite_code=${own.value?.invite_code ?? ''}`
    if (!(await copyText(link))) return showToast('复制失败，请稍后重试')
    layer.value = undefined
    showToast('链接已复制，可粘贴分享给好友', { icon: 'success' })
  }

  const poster = usePoster({
    async draw() {
      if (!own.value?.mini_invite_code) await readOwn()
      if (!config.value?.poster_image) await readConfig()
      return drawInvitation(config.value?.poster_image, own.value?.mini_invite_code)
    },
  })

  async function makePoster() {
    layer.value = undefined
    // The code on it is the person's own.
    if (!(await $user.loginModal())) return
    const address = await poster.make()
    if (!address) return
    posterAddress.value = address
    showToast('绘制完成', { icon: 'success', mask: true })
    layer.value = 'poster'
  }

  return reactive({
    sharecode,
    hasJoined: computed(() => Boolean($user.token)),
    layer,
    isOpen,
    posterAddress,
    shareLink,
    makePoster,
  })
}
