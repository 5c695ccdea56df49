import { reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded, orArrived } from '@/common/api/success'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { pages } from '@/platform/pages/stack'

const HeldLabel = shape({ id: 'id', text: 'text!', raction: 'text' })
export type HeldLabel = Shaped<typeof HeldLabel>

/** The labels that the listener has, in one or more lists, to be declared and deleted. */
function useHeldLabels(ask: () => Promise<(HeldLabel[] | undefined)[] | undefined>) {
  const lists = shallowRef<HeldLabel[][]>([])
  /** The label that was pressed long: the question whether to delete it is open. */
  const doomed = ref<HeldLabel>()

  const { state, load } = usePageLoad(
    async () => {
      const read = await ask()
      if (!read) return false
      // Before the first label there may be no list.
      lists.value = read.map((list = []) => list)
      return true
    },
    { needsLogin: true, isLive: true },
  )

  const [remove, isRemoving] = useOneAtATime(async () => {
    if (!doomed.value) return
    const { id } = doomed.value
    const isGone = async () => {
      await load()
      return lists.value.flat().every((label) => label.id !== id)
    }
    const reply = await orArrived(api.POSTDELETELABEL({ id }), isGone)
    doomed.value = undefined
    if (hasSucceeded(reply)) await load()
  })

  return reactive({
    ...{ state, load, lists, doomed, remove, isRemoving },
    declare: ({ id, text, raction }: HeldLabel) => pages.push('pages/module_my/declaration', { id, text, raction }),
  })
}

export type HeldLabels = ReturnType<typeof useHeldLabels>

/** What the listener says of their service: topics, what people can ask for, and more. */
export const useServiceLabels = () =>
  useHeldLabels(async () => {
    const reply = await api.POSTGETMYLABEL({}, { topic: [HeldLabel], appeal: [HeldLabel], personality: [HeldLabel] })
    return reply?.data && [reply.data.topic, reply.data.appeal, reply.data.personality]
  })

/** What they have lived through. */
export const useExperienceLabels = () =>
  useHeldLabels(async () => {
    const reply = await api.POSTGETUSERINFO({}, { user_label: [HeldLabel] })
    return reply?.data && [reply.data.user_label]
  })
