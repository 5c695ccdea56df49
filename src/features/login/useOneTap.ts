import { type Ref, ref } from 'vue'
import { readAs } from '@/common/api/shape'
import { $user } from '@/common/user'
import { Login } from '@/common/user/types'
import { onLoad, usePage } from '@/platform/pages/page'
import { storage } from '@/platform/storage'
import { type Authorisation, oneTap } from '@/platform/vendors/oneTap'
import { appConfig } from '@/settings'
import { backUrl } from './backUrl'
import { agreeToTerms, describeClient } from './client'
import { readLogin, showBlocked, useLogin } from './useLogin'

interface CloudAnswer {
  result: { code: number; message: string; data: unknown }
}

/** The carrier knows the phone's own number: one tap on its screen and the person is in. */
export function useOneTap(isOneTapOpen: Ref<boolean>) {
  const page = usePage()
  const { completeLogin } = useLogin()
  const hasOneTap = ref(false)

  onLoad(async () => {
    if (await preLogin()) openOneTap()
  })

  async function preLogin() {
    hasOneTap.value = await oneTap.isAvailable()
    return hasOneTap.value
  }

  async function openOneTap() {
    await preLogin()
    // The carrier's screen comes late on a weak network: by then the person may be on another page.
    if (!page.isTop()) return
    isOneTapOpen.value = true
    const isDone = await oneTap.open({
      hasOtherWays: !$user.is_ios,
      terms: [
        { title: '服务协议', url: `${appConfig.shareUrl}/index/my/agreement_two` },
        { title: '隐私政策', url: `${appConfig.shareUrl}/index/my/agreement_one` },
      ],
      onConfirm: enter,
    })
    if (!isDone) isOneTapOpen.value = false
  }

  async function enter(authorisation: Authorisation) {
    agreeToTerms()
    try {
      const login = await readLogin(askCloud(authorisation), (reason) => {
        oneTap.close()
        showBlocked(reason)
      })
      if (!login) return
      await completeLogin(login.data, { toast: login.msg, leave: backUrl, delay: 1000 })
    } catch (error) {
      await page.showModal({ title: '登录失败', content: (error as Error).message, showCancel: false })
    }
    oneTap.close()
  }

  return { hasOneTap, openOneTap }
}

async function askCloud(authorisation: Authorisation) {
  const answer = await oneTap.callCloud<CloudAnswer>('login3', {
    ...authorisation,
    ...(await describeClient()),
    serversUrl: appConfig.apiUrl,
    client_ip: $user.client_ip,
    token: $user.token,
    versions: $user.versions,
    Xuid: storage.get('Xuid') ?? '',
    XAppPackage: $user.XAppPackage,
  })
  if (!answer) throw new Error('网络异常，请稍后再试')
  const { code, message: msg, data } = answer.result
  return { code, msg, data: code === 1 ? readAs(Login, data) : undefined }
}
