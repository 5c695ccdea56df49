import { ref } from 'vue'
import { api } from '@/common/api'
import { readAs, shape } from '@/common/api/shape'
import { $user } from '@/common/user'

const Preset = shape({ price: 'text!', give_text: 'text', give: 'number', active: 'flag', hot: 'flag' })

export interface Amount {
  /** The product's id. */
  id: string
  /** Yuan, and as many coins. */
  val: string
  title: string
  /** What the service gives on top. */
  bonus: string
  hot?: boolean
}

/** The amounts that the service proposes, and the chosen one. */
export function usePriceList(bonusOf: (preset: { give_text: string; give?: number }) => string) {
  const amounts = ref<Amount[]>([])
  const chosen = ref<Amount>()

  /**
   * Chooses the amount that the service proposes, unless the person has chosen one: that is what their next tap pays.
   */
  async function load() {
    const { message_type, versions } = $user
    const reply = await api.POSTSYSTEMV({ client_type: message_type, versions: versions || '' }, { velqadou: 'raw' })
    const sent = Object.entries((reply?.data?.velqadou ?? {}) as Record<string, unknown>)
    if (!reply?.data) return false
    const presets = sent.flatMap(([id, value]) => {
      const preset = readAs(Preset, value)
      return preset ? [{ id, preset }] : []
    })
    amounts.value = presets.map(({ id, preset }) => ({
      id,
      val: preset.price,
      title: preset.price,
      bonus: bonusOf(preset),
      hot: preset.hot,
    }))
    const former = chosen.value
    const same = amounts.value.find(({ id }) => id === former?.id)
    if (same && former && former.val !== former.title) same.val = former.val
    chosen.value = same ?? amounts.value[presets.findLastIndex(({ preset }) => preset.active)]
    return true
  }

  return { amounts, chosen, load }
}
