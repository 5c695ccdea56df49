import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded, orArrived } from '@/common/api/success'
import { setImgPath } from '@/common/use/filters'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { useVoice } from '@/common/use/useVoice'
import { showToast } from '@/platform/messages'
import { readSignatures, type Signature } from './signature'

/** A listener's recordings: one of them is what people hear, and several can be deleted at once. */
export function useSignatures() {
  const list = shallowRef<Signature[]>([])
  const currentId = ref<number>()
  const { isPlaying, toggle, stop } = useVoice()
  const startedId = ref<number>()

  const isManaging = ref(false)
  const ticked = ref<number[]>([])
  const isAsking = ref(false)
  const hasAll = computed(() => list.value.length > 0 && ticked.value.length === list.value.length)

  const { state, load } = usePageLoad(
    async () => {
      const read = await readSignatures()
      if (!read) return false
      list.value = read.list
      currentId.value = read.voice_id
      return true
    },
    { needsLogin: true },
  )

  const [choose] = useOneAtATime(async ({ id, src }: Signature) => {
    if (!src) return showToast('声音数据错误')
    const reply = await api.POSTSETCURVOICE({ src })
    // Without an answer the choice may have been saved all the same: reads how it stands.
    if (reply !== false) load()
    if (!hasSucceeded(reply)) return
    currentId.value = id
    showToast(reply.msg || '设置成功', { icon: 'success' })
  })

  const [remove, isRemoving] = useOneAtATime(async () => {
    if (startedId.value !== undefined && ticked.value.includes(startedId.value)) stop()
    const doomed = ticked.value
    const isGone = async () => {
      await load()
      return !list.value.some(({ id }) => doomed.includes(id))
    }
    const reply = await orArrived(api.POSTBATCHDELETE({ id: doomed.join(',') }), isGone)
    if (!hasSucceeded(reply)) return
    isAsking.value = false
    manage(false)
    showToast(reply.msg || '删除成功', { icon: 'success' })
    await load()
  })

  function manage(isOn: boolean) {
    isManaging.value = isOn
    ticked.value = []
  }

  return reactive({
    ...{ state, load, list, currentId, isManaging, ticked, hasAll, isAsking, isRemoving, manage, remove, stop },

    isPlaying: ({ id }: Signature) => startedId.value === id && isPlaying(),
    play({ id, src }: Signature) {
      if (!src) return
      startedId.value = id
      toggle(setImgPath(src))
    },

    /** While managing, a tap only ticks. */
    tap(signature: Signature) {
      const { id } = signature
      if (!isManaging.value) return choose(signature)
      const others = ticked.value.filter((one) => one !== id)
      ticked.value = others.length < ticked.value.length ? others : [...others, id]
    },
    tickAll() {
      ticked.value = hasAll.value ? [] : list.value.map(({ id }) => id)
    },
    askToRemove() {
      if (ticked.value.length) isAsking.value = true
      else showToast('请选择签名列表')
    },
  })
}
