import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { shape } from '@/common/api/shape'
import { hasSucceeded } from '@/common/api/success'
import { leavePage } from '@/common/use/leavePage'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { useQuietRow, waitForRows } from '@/common/use/useQuietRow'
import { $user } from '@/common/user'
import { sinceWhen } from '@/common/user/sinceWhen'
import { useAnswerBar } from '@/features/answering/useAnswerBar'
import { introduce } from '@/features/chat/introduction'
import { openChat } from '@/features/chat/openChat'
import { reporMenu } from '@/features/reports/openReport'
import { Advert } from '@/features/web/links'
import { copyText } from '@/platform/device/clipboard'
import { events } from '@/platform/events'
import { showActions, showModal, showToast } from '@/platform/messages'
import { onReady, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { toPlainText } from '@/platform/view/richText'
import { appConfig } from '@/settings'
import { HelpAnswer, headOf, isReply, nameOf } from './answer'
import { HelpPost } from './post'

const Post = shape({
  ...HelpPost,
  /** One that has been deleted has none. */
  help_id: 'id?',
  /** Answers are open. */
  review_staus: 'flag',
  create_time: 'value',
  comments: [HelpAnswer],
  adopt: HelpAnswer,
  /** Of an author who is a listener. */
  user_info: [{ identity_id: 'number', price: 'value', new_time: 'value', count: 'value' }],
})

const BANNERS = 17
const SUSPENDED = 6
const LONGEST_ANSWER = 350

/** Answers that got no reply, by the post's id, with how many of the same words the person had written there before. */
const doubts = new Map<number, { conten: string; before: number }>()

/** One post with all that was said to it. */
export function usePost() {
  const page = usePage<'pages/module_mind/fordetails'>()
  const { query, title } = page
  const help_id = Number(query.id) || 0
  const leaveLater = useLeaveLater()
  const post = ref<ReturnType<typeof readPost>>()
  const banners = shallowRef<Advert[]>([])
  const isSuspended = ref(false)
  const isLiked = ref(false)
  const isSharing = ref(false)
  /** A listener has remembered the author as somebody whom they would like to win. */
  const isCustomer = ref<boolean>()
  const ownId = computed(() => $user.userinfo.id)

  const bannerRow = useQuietRow(
    () => banners.value,
    () => !post.value,
  )

  let hasBanners: Promise<unknown> | undefined
  const { state, load } = usePageLoad(async () => {
    hasBanners = waitForRows(readBanners())
    if (!(await reload())) return false
    readRest()
    return true
  })

  async function reload() {
    const reply = await api.POSTMINDCOMMENTLIST({ id: help_id, type: 'find', uid: ownId.value, ...sinceWhen() }, Post)
    const notice = reply && (reply.msg as unknown)
    if (isGone(notice)) {
      tellChange('removed')
      const question = { title: '温馨提示', content: notice.msg, confirmText: '我知道了', showCancel: false }
      await page.showModal(question)
      if (page.isTop()) await leavePage()
      return false
    }
    if (!reply?.data?.help_id) return false
    if (!post.value) await hasBanners
    post.value = readPost(reply.data)
    if (post.value.title) title.value = `${post.value.title} - 树洞广场 - Velqa`
    return true
  }

  /** Reads whether the viewer is suspended, and whether the author is among their customers. */
  function readRest() {
    if (!$user.getToken()) return
    readSuspension()
    readCustomer()
  }

  async function readBanners() {
    const reply = await api.POSTHOMEBANNER({ cate_id: BANNERS, ...sinceWhen() }, [Advert])
    if (reply?.data) banners.value = reply.data
  }

  async function readSuspension() {
    const reply = await api.POSTGETHIDDEN({ uid: ownId.value }, { type: 'number' })
    if (reply?.data) isSuspended.value = reply.data.type === SUSPENDED
  }

  async function readCustomer() {
    const author = post.value
    isCustomer.value = undefined
    if (!$user.isListener || author?.identity || !author?.canTalk) return
    isCustomer.value = false
    const reply = await api.POSTISQZKU({ fid: author.uid, uid: ownId.value }, { status: 'number' })
    if (reply?.data) isCustomer.value = reply.data.status === 1
  }

  onReady(() => $user.setScreenShotEnable(true))

  const tellChange = (change: 'counted' | 'removed') => events.emit('helpPostChanged', { help_id, change })

  const bar = useAnswerBar({
    draft: `answer_${help_id}`,
    placeholder: '请输入要回答的内容哦',
    longest: LONGEST_ANSWER,
    whyNot: () => (isSuspended.value ? '您违规平台规则不能评论!' : undefined),
    tooShort: () => showModal({ title: '温馨提示', content: '语音评论时长不能小于1秒或大于60秒哦', showCancel: false }),
    async send(said, addressee) {
      const { conten } = said
      const doubt = doubts.get(help_id)
      if (doubt?.conten === conten) {
        if (!(await reload())) return null
        if (countOwn(conten) > doubt.before) return arrived
      }
      const fields = { ...said, help_id, uid: ownId.value }
      const Taken = { biao: 'value' } as const
      const before = countOwn(conten)
      const reply = await (addressee
        ? api.POSTMINDREPLY({ ...fields, ...addressee.fields }, Taken)
        : api.POSTCOMMENTSADD(fields, Taken))
      if (reply !== null) return reply
      doubts.set(help_id, { conten, before })
      // After a lost reply the answers tell whether the new one has arrived.
      return (await reload()) && countOwn(conten) > before ? arrived : null
    },
    onTaken(isPublished) {
      doubts.delete(help_id)
      if (isPublished) tellChange('counted')
    },
    readAnew: reload,
  })

  const countOwn = (text: string) =>
    post.value?.comments?.filter(({ uid, conten }) => uid === ownId.value && toPlainText(conten ?? '') === text)
      .length ?? 0

  const [like] = useOneAtATime(async () => {
    if (!post.value || !(await $user.loginModal())) return
    if (!hasSucceeded(await api.POSTMINDLIKE({ help_id, type: 2 }))) return
    post.value.point_num++
    isLiked.value = true
    tellChange('counted')
  })

  /** Likes on their way. */
  const liking = new Set<HelpAnswer>()

  async function likeAnswer(answer: HelpAnswer) {
    if (liking.has(answer) || !(await $user.loginModal())) return
    const { comments_id, id, uid } = answer
    const target = isReply(answer) ? { comments_id: id, type: 3 } : { comments_id, type: 1 }
    liking.add(answer)
    const reply = await api.POSTMINDLIKE({ ...target, fid: uid, help_id, uid: ownId.value })
    liking.delete(answer)
    if (!hasSucceeded(reply)) return
    answer.likes++
    if (isReply(answer)) answer.replyShow = true
    else answer.like = true
  }

  const [adopt] = useOneAtATime(async ({ uid, comments_id }: HelpAnswer) => {
    const fields = { fid: uid, help_id, id: comments_id, uid: ownId.value }
    if (hasSucceeded(await api.POSTMINDADOPT(fields))) await reload()
  })

  async function talk(uid?: number, name = '', head?: string) {
    if (!uid) return
    const reply = await api.POSTGETHIDDEN({ uid }, { type: 'number' })
    if (!reply || !page.isTop()) return
    if (reply.data?.type === SUSPENDED) return showToast('该倾听师违规暂时不能倾诉')
    introduce(uid, name, head)
    if (await $user.loginModal()) await openChat(uid)
  }

  const [block] = useOneAtATime(async () => {
    if (!(await $user.loginModal())) return
    if (!hasSucceeded(await api.POSTHELPSBLOCK({ helps_id: help_id }))) return
    showToast('拉黑成功')
    tellChange('removed')
    await leaveLater(leavePage, 1500)
  })

  const [report] = useOneAtATime(async () => {
    if (!(await $user.loginModal())) return
    if (hasSucceeded(await api.POSTHELPSREPORT({ helps_id: help_id }))) {
      showToast('举报成功,我们将尽快处理您的举报信息')
    }
  })

  const [toggleCustomer] = useOneAtATime(async () => {
    const status = isCustomer.value ? 0 : 1
    const reply = await api.POSTHANDLECUSTOMER({ id: post.value?.uid ?? 0, status })
    if (!hasSucceeded(reply)) return
    showToast(reply.msg || (status ? '加入成功' : '取消成功'), { icon: 'success' })
    isCustomer.value = status === 1
  })

  return reactive({
    state,
    load,
    post,
    banners: bannerRow.shown,
    bar,
    isLiked,
    isSharing,
    like,
    likeAnswer,
    adopt,
    isAuthor: computed(() => post.value?.uid !== undefined && post.value.uid === ownId.value),

    /** Chats begin only between a user and a listener, and never where the service says no. */
    canTalkTo({ uid, chatShow, identity, uid_identity_id }: HelpAnswer) {
      const isSameKind = $user.getToken() && Number($user.userinfo.identity_id) === (identity ?? uid_identity_id)
      return uid !== ownId.value && chatShow && !isSameKind && !isSuspended.value
    },
    canTalkToAuthor: computed(() => post.value?.canTalk && !isSuspended.value),
    /** By a tap on the author's face: never where the service says no. */
    isOpenToTalk: computed(() => Boolean(post.value?.chatShow) && post.value?.uid !== ownId.value),
    async talkToAuthor() {
      const { chatShow, uid, nickname, headimg } = post.value ?? {}
      if (chatShow) await talk(uid, nickname, headimg)
    },

    openAuthorOf(answer: HelpAnswer) {
      const { uid, chatShow, identity, uid_identity_id } = answer
      if (chatShow) pages.push('pages/module_my/personal', { id: uid, auth: identity ?? uid_identity_id })
    },
    reply: (answer: HelpAnswer) =>
      bar.answer({ name: nameOf(answer), fields: { fid: answer.uid, comments_id: answer.comments_id } }),
    reportAnswer: ({ uid = 0, comments_id, chatShow }: HelpAnswer) =>
      reporMenu('answer', { uid, content: comments_id, isAnonymous: !chatShow }),
    talkTo: (answer: HelpAnswer) => talk(answer.uid, nameOf(answer), headOf(answer)),

    async openMenu() {
      const entries = [
        { text: '拉黑', run: block },
        { text: '举报', run: report },
        { text: '返回首页', run: () => pages.switchTab('pages/home/home') },
        ...(isCustomer.value === undefined
          ? []
          : [{ text: isCustomer.value ? '取消客户' : '加入客户', run: toggleCustomer }]),
      ]
      const place = await showActions(entries.map(({ text }) => text))
      if (place !== undefined) await entries[place]?.run()
    },

    async share() {
      const isCopied = await copyText(`${appConfig.baseUrl}/pages/module_mind/fordetails?id=${help_id}`)
      // Stays open if the phone has not copied the link, so that the person can try again.
      if (!isCopied) return
      isSharing.value = false
      showToast('链接已复制，可粘贴分享给好友', { icon: 'success' })
    },
  })
}

/** A person may talk to the author only if the service allows it, and never to somebody of their own kind. */
function readPost(sent: import('@/common/api/shape').Shaped<typeof Post>) {
  const isSameKind = $user.getToken() && Number($user.userinfo.identity_id) === sent.identity
  const canTalk = Boolean(sent.chatShow) && !isSameKind
  /** Other listeners see only the name, users the offer of the listener who has written. */
  const isOffer = Boolean(sent.identity) && !isSameKind
  /** Of counsellors this page does not tell it. */
  const isOnline = sent.sock_online === 1 && (sent.identity ?? 0) < 2
  return { ...sent, canTalk, isOffer, isOnline, author: isOffer ? sent.user_info?.[0] : undefined }
}

const arrived = { code: 1, msg: '', data: {} }

const isGone = (notice: unknown): notice is { isdel: number; msg: string } =>
  typeof notice === 'object' && notice !== null && Number((notice as { isdel?: unknown }).isdel) === 1
