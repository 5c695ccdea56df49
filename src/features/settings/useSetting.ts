import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { $user } from '@/common/user'

/** A setting as the service keeps it. */
interface Setting {
  type: number
  /** 1 is on. */
  state: number
}

/** One switch of the account. */
export function useSetting(type: number) {
  const isOn = ref(false)
  let ownType = type
  let kept = false
  let isTouched = false

  async function save(wanted: boolean) {
    isTouched = true
    const isSaved = hasSucceeded(await api.POSTINSERTSETUP({ type: ownType, state: wanted ? 1 : 0 }))
    if (isSaved) kept = wanted
    return isSaved
  }

  const [settle] = useOneAtATime(async () => {
    while (isOn.value !== kept) if (!(await save(isOn.value))) isOn.value = kept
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
      isOn.value = !isOn.value
      if ($user.getToken()) settle()
    },

    /** Moves when it has been saved. */
    change,
    isChanging,

    /** Does not undo what the person has chosen while this was on its way. */
    read(setting: Setting | undefined, takesType = false) {
      if (!setting) return
      if (takesType) ownType = Number(setting.type)
      if (!isTouched) isOn.value = kept = Number(setting.state) === 1
    },
  })
}
