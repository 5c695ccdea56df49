import { computed, ref, watch } from 'vue'
import { loadViewer } from '@/common/use/viewer'
import { $user } from '@/common/user'
import type { CallLine } from '@/features/calls/lines/line'
import { showToast } from '@/platform/messages'
import { useCall } from './useCall'

/** Where the engine draws each of the two. */
interface Places {
  own(): Element | null | undefined
  other(): Element | null | undefined
}

/** A call in which the two also see each other. */
export function useVideoCall(line: CallLine, places: Places) {
  const isOtherSeen = ref(false)
  /** The own picture is in the corner, and the partner fills the screen. */
  const isOwnSmall = ref(line.startsWithOther ?? false)
  const ownHead = ref($user.userinfo.headimg)
  let isFront = true

  loadViewer().then((viewer) => {
    if (viewer) ownHead.value = viewer.headimg
  })

  const call = useCall({
    ...line,
    habits: ({ engine }) => ({
      personCame(person) {
        const place = places.other()
        if (place) engine()?.draw(place, person)
      },
      picture(_, isOn) {
        isOtherSeen.value = isOn
        if (!isOn) isOwnSmall.value = false
      },
    }),
  })
  const { status, partner, isOn, isAnswered, isOffline, hasJoined } = call

  watch(call.isStarted, () => {
    const place = places.own()
    if (place) call.engine()?.draw(place)
    call.set('camera', true)
  })

  /** The face over the large picture: the partner's until they come, then its person's while their camera is off. */
  const face = computed(() => {
    if (status.value === 'waiting') return partner
    if (isOwnSmall.value) return isOtherSeen.value ? undefined : partner
    return isOn.camera ? undefined : { id: $user.userinfo.id, headimg: ownHead.value, nickname: '' }
  })

  const withNetwork = (act: () => unknown) => () =>
    isOffline.value ? showToast('当前无网络！网络恢复后才可操作！') : act()

  return {
    ...call,
    ownHead,
    face,
    isOtherSeen,
    isOwnSmall,

    /** Only when there is a picture of either. */
    swap() {
      if (isOn.camera && isOtherSeen.value) isOwnSmall.value = !isOwnSmall.value
    },
    toggleMicrophone: withNetwork(call.toggleMicrophone),
    toggleLoudspeaker: withNetwork(call.toggleLoudspeaker),
    /** Whoever is called may decide before they answer. */
    toggleCamera: withNetwork(() => {
      if (isAnswered.value && !hasJoined.value) return showToast('加入房间成功才能关闭摄像头')
      return call.turn('camera')
    }),
    async flipCamera() {
      if (!isOn.camera) return
      await withNetwork(async () => {
        isFront = (await call.engine()?.setFrontCamera(!isFront)) ?? isFront
      })()
    },
  }
}
