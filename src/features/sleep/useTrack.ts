import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { setBaseImage } from '@/common/tools/addresses'
import { usePageLoad } from '@/common/use/usePageLoad'
import { onLoad, usePage } from '@/platform/pages/page'

/** What the player plays. Each change of it starts the sound anew. */
export interface Sound {
  id: string
  /** How often it has come to its end on this page. */
  plays: number
  src: string
  picture: string
}

/** The sound that the page's address names. It repeats until the page closes, and the service counts each time. */
export function useTrack() {
  const { id = '' } = usePage<'pages/module_home/audiplay'>().query
  const detail = ref<{ title: string; author?: string }>()
  const sound = reactive<Sound>({ id, plays: 0, src: '', picture: '' })

  onLoad(() => void api.POSTAUDIOREADING({ id }))
  const { state, load } = usePageLoad(async () => {
    const reply = await api.POSTAUDIOPLAY({ id }, { title: 'text', author: 'text', picture: 'text', link: 'text' })
    if (!reply?.data) return
    const { picture, link } = reply.data
    detail.value = reply.data
    Object.assign(sound, { picture, src: link && setBaseImage(link) })
    return true
  })

  function countEnd() {
    sound.plays++
    api.POSTAUDIOREADING({ id })
  }

  return { state, detail, sound, load, countEnd }
}
