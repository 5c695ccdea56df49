import { reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { setImgPath } from '@/common/use/filters'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { $user } from '@/common/user'
import { canReach, type Target } from '@/features/posters/targets'
import { usePoster } from '@/features/posters/usePoster'
import { app } from '@/platform/app'
import { saveToAlbum } from '@/platform/device/pictures'
import { share } from '@/platform/device/share'
import { showToast } from '@/platform/messages'
import { toPlainText } from '@/platform/view/richText'
import { drawPoster } from './drawPoster'
import type { ListenerPage } from './useListenerPage'

const ShareCode = shape({ path: 'text!', bg_path: 'text!', url: 'text!', title: 'text' })

/** What is passed on of a listener: a link, or a poster that is drawn at the first tap. */
export function useSharing(page: ListenerPage) {
  const isOpen = ref(false)
  const link = shallowRef<Shaped<typeof ShareCode>>()
  /** Its address once the service has it. */
  const poster = ref('')
  let drawn = ''

  const { make } = usePoster({
    note: '分享图片绘制中',
    async draw() {
      const { person, figures } = page
      const reply = await api.POSTSHARECODE({ uid: page.id }, ShareCode)
      if (!reply?.data || !person) return
      link.value = reply.data
      const { path: code, bg_path: ground } = reply.data
      // The listener's figures may not have come yet when the person taps: the poster needs them.
      if (!figures.content) await figures.load()
      drawn = (await drawPoster({ person, figures: figures.content, ground, code })) ?? ''
      return drawn
    },
  })

  const [open] = useOneAtATime(async () => {
    if (!(await $user.loginModal())) return
    poster.value ||= (await make()) ?? ''
    isOpen.value = poster.value !== ''
  })

  const [send] = useOneAtATime(async (target: Target, asPoster: boolean) => {
    if (!(await canReach(target))) return
    const { provider, scene } = target
    const { nickname, headimg, introduction } = page.person ?? {}
    const card = {
      ...{ provider, scene, href: link.value?.url },
      title: link.value?.title || nickname,
      summary: toPlainText(introduction ?? ''),
    }
    const isSent = !asPoster
      ? await share.send({ ...card, type: 0, imageUrl: setImgPath(headimg) })
      : provider === 'qq' && app.platform !== 'web'
        ? // It takes pictures only from the phone, and without words.
          await share.send({ provider, type: 2, imageUrl: drawn })
        : await share.send({ ...card, type: 2, imageUrl: poster.value })
    if (!isSent) showToast('分享失败')
    isOpen.value = false
  })

  const [save] = useOneAtATime(async () => {
    showToast((await saveToAlbum(poster.value)) ? '保存下载成功' : '保存失败，请稍后重试')
  })

  return reactive({ isOpen, link, poster, open, send, save })
}
