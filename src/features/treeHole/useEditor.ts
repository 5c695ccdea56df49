import { computed, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { setBaseImage } from '@/common/tools/addresses'
import { leavePage } from '@/common/use/leavePage'
import { toldOrNone, useApplyOnce } from '@/common/use/useApplyOnce'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { usePictures } from '@/common/use/usePictures'
import { useReviewNotice } from '@/features/answering/useReviewNotice'
import { events } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'

export const LONGEST_POST = 5000
const MOST_PICTURES = 9
const ANONYMOUS = 1

/** `value` is what a post sends; 0 cannot be chosen. */
const Category = { id: 'id', title: 'text', value: 'number' } as const

/** A new post, or a change of one's own. What is written is kept until the service has it. */
export function useEditor() {
  const { id = '' } = usePage<'pages/module_mind/release'>().query
  const { paths, tiles } = usePictures(MOST_PICTURES, setBaseImage)
  const categories = shallowRef<{ id: number; title: string; value?: number }[]>([])

  const leaveLater = useLeaveLater()
  const tellReview = useReviewNotice('发布成功')
  const { apply } = useApplyOnce({
    name: 'post',
    // After a lost answer the number of own posts tells whether the new one has arrived.
    async count(before) {
      const reply = await api.POSTMYHELP({}, { num: 'count' })
      return toldOrNone(reply, reply?.data?.num, before)
    },
    send: api.POSTMINDADD,
  })

  const conten = ref('')
  const form = useForm({
    fields: { conten, type: 0, help_cate_id: 0, photo: paths },
    draft: `post_${id}`,
    async read() {
      const [list, post] = await Promise.all([api.GETMINDCATELIST({}, [Category]), id ? readPost() : undefined])
      if (!list?.data?.length || post === false) return
      categories.value = list.data
      const [, usual = list.data[0]] = list.data
      return { help_cate_id: usual.value || usual.id, ...post }
    },
    // Blanks are a text too.
    checks: () => [[conten.value, 'conten', '不能发布空白内容']],
    send({ type, help_cate_id, photo }) {
      const fields = { conten: conten.value, type, help_cate_id, photo: photo.map((src) => ({ src })) }
      return id ? api.POSTUPDATEMIND({ ...fields, help_id: id }) : apply(fields)
    },
    async onTaken(reply) {
      if (id) {
        events.emit('helpPostChanged', { help_id: Number(id), change: 'changed' })
        showToast('修改成功')
        return leaveLater(leavePage, 1500)
      }
      const { biao } = (reply.data ?? {}) as { biao?: unknown }
      // The post has been published, however the person closes the message.
      if (Number(biao ?? 1) === 0) await tellReview()
      // If the author has gone back to the square already they are reading there, and it does not start anew.
      await leaveLater(() => {
        events.emit('helpPostChanged', { help_id: 0, change: 'added' })
        return pages.switchTab('pages/mind/mind')
      }, 0)
    },
  })

  async function readPost() {
    const Post = { conten: 'text', type: 'number', help_cate_id: 'number', photo: [{ src: 'text!' }] } as const
    const reply = await api.POSTGETMIND({ help_id: id }, Post)
    // Without its type an anonymous post would be published by name.
    if (reply?.data?.type === undefined) return false
    const { conten, type, help_cate_id = 0, photo = [] } = reply.data
    return { conten, type, help_cate_id, photo: photo.map(({ src }) => src) }
  }

  return {
    form,
    tiles,
    title: id ? '修改树洞' : '发布树洞',
    choices: computed(() => categories.value.filter(({ value }) => value !== 0)),
    isAnonymous: computed({
      get: () => form.fields.type === ANONYMOUS,
      set: (isOn) => {
        form.fields.type = isOn ? ANONYMOUS : 0
      },
    }),
  }
}
