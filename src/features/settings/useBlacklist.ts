import { ref } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { showToast } from '@/platform/messages'
import { onLoad } from '@/platform/pages/page'

export function useBlacklist() {
  const list = ref<{ id: number; img: string; name: string }[]>([])
  const state = ref<'loading' | 'ready' | 'empty' | 'failed'>('loading')

  async function getlist() {
    const reply = await api.POSTBLACKLIST()
    if (reply && reply.data) list.value = reply.data
    else if (state.value === 'ready') return
    state.value = reply && reply.data ? (list.value.length ? 'ready' : 'empty') : 'failed'
  }
  onLoad(getlist)

  async function delcancel(id: number) {
    const reply = await api.POSTADDBLACKLIST({ id })
    if (!hasSucceeded(reply)) return
    showToast(reply.msg)
    await getlist()
  }

  return { list, state, getlist, delcancel }
}
