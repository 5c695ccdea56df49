import { ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { sinceWhen } from '@/common/user/sinceWhen'
import { onLoad } from '@/platform/pages/page'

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

/** Listeners with whom a person can talk about a test. */
export function useAdvisers() {
  const advisers = ref<Adviser[]>([])
  onLoad(async () => {
    const reply = await api.POSTEXAMBEGINLIST(sinceWhen(), [Adviser])
    if (reply?.data) advisers.value = reply.data
  })
  return advisers
}
