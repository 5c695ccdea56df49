import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded, orArrived } from '@/common/api/success'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { $user } from '@/common/user'

/** A setting as the service keeps it. */
export const Setting = shape({
  type: 'id',
  /** 1 is on. */
  state: 'number',
})

export type Setting = Shaped<typeof Setting>

interface Row {
  /** Under which it is saved. */
  type: number
  /** Its entry among all that the service has told; a missing one is off. */
  find(settings: Setting[]): Setting | undefined
  /** It is saved under the type of its entry. */
  takesType?: boolean
}

/** One switch of the account. `readAgain` asks the service for all of them. */
export function useSetting({ type, find, takesType }: Row, readAgain: () => Promise<unknown>) {
  /** Nothing before it has been read. */
  const isOn = ref<boolean>()
  let ownType = type
  let kept = false
  /** The token of the session in which the person has changed the switch. */
  let changedBy: string | undefined

  async function save(wanted: boolean) {
    changedBy = $user.token
    const sending = api.POSTINSERTSETUP({ type: ownType, state: wanted ? 1 : 0 })
    const reply = await orArrived(sending, async () => {
      changedBy = undefined
      await readAgain()
      return kept === wanted
    })
    const isSaved = hasSucceeded(reply)
    if (isSaved) kept = wanted
    return isSaved
  }

  const [settle] = useOneAtATime(async () => {
    while (isOn.value !== kept) if (!(await save(isOn.value === true))) isOn.value = kept
  })

  const [change, isChanging] = useOneAtATime(async (wanted: boolean) => {
    const isSaved = await save(wanted)
    isOn.value = kept
    return isSaved
  })

  return reactive({
    isOn,

    /** Moves at once, and back if it cannot be saved. Quick taps end in the last one. */
    flip() {
      if (isOn.value === undefined) return
      isOn.value = !isOn.value
      settle()
    },

    /** Moves when it has been saved. */
    change,
    isChanging,

    /** Takes what the service has told. A change that the person has made meanwhile stays. */
    read(settings: Setting[]) {
      const setting = find(settings)
      if (setting && takesType) ownType = setting.type
      if (changedBy !== $user.token) isOn.value = kept = setting?.state === 1
    },
  })
}
