import { computed, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import type { Reply } from '@/common/api/reply'
import { type Shaped, shape } from '@/common/api/shape'
import { orArrived } from '@/common/api/success'
import { setBaseImage } from '@/common/tools/addresses'
import { leavePage } from '@/common/use/leavePage'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { usePageScope } from '@/common/use/usePageScope'
import { usePictures } from '@/common/use/usePictures'
import { $user } from '@/common/user'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { hasFiled, readFiled } from './filed'
import { scenes } from './openReport'
import { readReported } from './reported'

const Issue = shape({ id: 'id', name: 'text', is_safety: 'flag', is_dislike: 'flag' })
export type Issue = Shaped<typeof Issue>

const MOST_PICTURES = 4
const LEAVE_MS = 1500

/** Tells the service about somebody who behaves badly, or adds to what it has been told. */
export function useReportForm() {
  const page = usePage<'pages/module_my/reportingCenter/repordetails'>()
  const { id = '', order_id = '', anonymous } = page.query
  const [scene_id = '', content_id = ''] = id ? [page.query.scene_id, page.query.content_id] : []
  const isTalk = Number(scene_id) === scenes.conversation.id
  const scope = usePageScope()
  const leaveLater = useLeaveLater()

  const issues = shallowRef<Issue[]>([])
  const reported = shallowRef<{ nickname: string; number: string; headimg: string }>()
  const { paths, tiles } = usePictures(MOST_PICTURES)
  const description = ref('')

  const findIssue = (id: number) => issues.value.find((issue) => issue.id === id)

  const form = useForm({
    fields: {
      issue_type_id: 0,
      /** Messages that prove it, by their ids. */
      chat_ids: [] as number[],
      /** The service may read what lies between them. */
      show_records: false,
      description,
      pictures: paths,
      contact_type: 1,
      contact: '',
      /** The last attempt got no answer: the report may have arrived. Kept with the draft. */
      isUnheard: false,
    },
    draft: `report_${[scene_id, id, content_id, order_id].join('_')}`,
    async read() {
      const [config, person, filed] = await Promise.all([
        api.POSTREPORTCONFIG({}, { issue_list: [Issue] }),
        readReported(id, anonymous),
        order_id && readFiled(order_id),
      ])
      // Of a person who has left, the service may tell nothing: what they did can be reported all the same.
      if (!config?.data?.issue_list || filed === undefined) return
      issues.value = config.data.issue_list
      reported.value = person?.user
      return filed || {}
    },
    checks: ({ issue_type_id, chat_ids, show_records, contact }) => [
      // A blank is enough, for people who find no words.
      [description.value, 'description', '请描述举报问题'],
      [contact, 'contact', '请输入联系方式'],
      [issue_type_id, 'issue_type_id', '请选择具体的举报问题'],
      [!isTalk || chat_ids.length, 'chat_ids', '请选择具体的聊天记录'],
      [!isTalk || show_records, 'show_records', '请同意授权平台查看你选择的聊天记录'],
    ],
    async send({ issue_type_id, chat_ids, contact_type, contact, pictures, isUnheard }) {
      const report = {
        reported_uid: id,
        scene_id,
        content_id,
        issue_type_id,
        description: description.value,
        contact_type,
        contact,
        chat_ids: isTalk ? chat_ids.join() : '',
        images: pictures.map(setBaseImage).join(),
        order_id,
        ...(anonymous && { is_anonymous: 1 }),
      }
      if (order_id) return api.POSTREPORTUPDATE(report)
      const hasArrived = () => {
        form.fields.isUnheard = true
        return hasFiled(report, findIssue(issue_type_id)?.name)
      }
      const send = async () => (isUnheard && (await hasArrived()) ? taken : api.POSTREPORTCREATE(report))
      const reply = await orArrived(send(), hasArrived)
      form.fields.isUnheard = reply === null
      return reply
    },
    async onTaken() {
      if (order_id) {
        showToast('补充成功!')
        return leaveLater(leavePage, LEAVE_MS)
      }
      const query = { id, scene_id, issue_type: kindOf(issue.value), ...(anonymous && { anonymous }) }
      if (!page.isTop()) showToast('提交成功，我们将尽快受理')
      await leaveLater(() => pages.replace('pages/module_my/reportingCenter/reporSuccess', query), 0)
    },
  })

  const issue = computed(() => findIssue(form.fields.issue_type_id))

  function chooseEvidence() {
    const param = `/chat/${$user.userinfo.id}/${id}/${content_id}`
    pages.push('pages/module_my/reportingCenter/reporChat', { param })
  }
  scope.listen('reporChat', async (messages) => {
    if (!page.isTop()) return
    // What it has just begun to read would take their place.
    if (form.state !== 'ready') await form.load()
    form.fields.chat_ids = messages.map(({ mid }) => Number(mid))
  })

  return { form, tiles, issues, issue, reported, isTalk, isSupplement: order_id !== '', chooseEvidence }
}

const taken: Reply<unknown> = { code: 1, msg: '', data: {} }

/** Which words the next page has: 2 for what endangers somebody, 3 for what one only wants to see less of. */
const kindOf = ({ is_safety, is_dislike }: Partial<Issue> = {}) => (is_dislike ? 3 : is_safety ? 2 : 1)
