import { setBaseImage } from '@/common/tools/addresses'
import { sendDrawn } from '@/common/use/sendFile'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageScope } from '@/common/use/usePageScope'
import { saveToAlbum } from '@/platform/device/pictures'
import { share } from '@/platform/device/share'
import { showLoading, showToast } from '@/platform/messages'
import { canReach, type Target } from './targets'

interface Options {
  /** Gives the poster as a data address, or nothing when something is missing that it cannot do without. */
  draw(): Promise<string | undefined>
  /** While it is drawn, and when it could not be. */
  note?: string
  failure?: string
  /** The service has it: what offered it can close. */
  onReady?(): void
}

/** A picture that is drawn on the phone, kept by the service, and from there saved or shared. */
export function usePoster({ draw, note = '海报绘制中', failure = '海报绘制失败，请稍后重试', onReady }: Options) {
  const page = usePageScope()

  /** The address of the finished poster. Without one the person has been told, or has left. */
  async function make() {
    const hideNote = showLoading(note, { mask: true })
    let isOver = false
    const stopWaiting = page.own(() => {
      isOver = true
      hideNote()
    })
    try {
      const content = await draw().catch(console.warn)
      if (isOver) return
      if (!content) return showToast(failure)
      const path = await sendDrawn(content)
      if (!path || isOver) return
      onReady?.()
      return setBaseImage(path)
    } finally {
      stopWaiting()
    }
  }

  const [save] = useOneAtATime(async () => {
    const address = await make()
    if (address) showToast((await saveToAlbum(address)) ? '保存成功!' : '保存失败，请稍后重试')
  })

  const [send] = useOneAtATime(async (target: Target) => {
    if (!(await canReach(target))) return
    const address = await make()
    const { provider, scene } = target
    if (address) await share.send({ provider, scene, type: 2, title: 'Velqa', href: address, imageUrl: address })
  })

  return { make, save, send }
}
