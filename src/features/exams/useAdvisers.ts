import { ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { onLoad } from '@/platform/pages/page'
import { storage } from '@/platform/storage'

const Adviser = shape({
  id: 'id',
  name: 'text',
  picture: 'text?',
  /** 1 man. */
  sex: 'number',
  /** Their voice introduction. */
  voice: 'text?',
  age: 'value',
  position: 'text?',
  constellation: 'text?',
  is_auth: 'flag',
  tags: [{ name: 'text' }],
  labels: [{ topiclabel: 'text' }],
})
export type Adviser = Shaped<typeof Adviser>

/** Listeners with whom one can talk about a test. */
export function useAdvisers() {
  const advisers = ref<Adviser[]>([])
  onLoad(async () => {
    const reply = await api.POSTEXAMBEGINLIST({ reg_time: storage.get('user_reg_time') ?? 0 }, [Adviser])
    if (reply?.data) advisers.value = reply.data
  })
  return advisers
}
