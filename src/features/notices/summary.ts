import { ref } from 'vue'
import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import { type Shaped, shape } from '@/common/api/shape'
import { newestQuestion } from '@/common/use/newest'
import { together } from '@/common/use/together'
import { usePageScope } from '@/common/use/usePageScope'
import { onHide } from '@/platform/pages/page'
import { type NoticeKind, NoticeType } from './notice'

/** The latest notice of a kind, as it stands above the conversations. */
export interface Summary {
  kind: NoticeKind
  name: string
  /** Markup. */
  preview: string
  /** Seconds; 0 while nothing has been heard of them. */
  create_time: number
  /** Unread notices of this kind. */
  number: number
}

const Latest = shape({
  info: { id: 'id', title: 'kept', text: 'kept', timestamp: 'count', message_type: 'number' },
  noReadCount: 'count',
})

/** The kinds in their order, with the member that tells of them. */
const places = [
  { kind: 'system', name: '系统通知', member: 'systemMsg' },
  { kind: 'order', name: '订单通知', member: 'orderMsg' },
  { kind: 'helpMsg', name: '互动', member: 'helpMsg' },
] as const

const PATIENCE_MS = 1000

export function useSummaries() {
  const { timeout } = usePageScope()
  const summaries = ref<Summary[]>([])
  /** The conversations beneath wait for this, at most a moment: they must not be pushed down under a finger. */
  const isSettled = ref(false)
  /** The summaries came later still: until the tab is left each kind keeps its place, with or without news. */
  let keepsPlaces = false
  let hasCome = false
  onHide(() => {
    if (!keepsPlaces || !hasCome) return
    keepsPlaces = false
    summaries.value = summaries.value.filter(isKnown)
  })

  const [read, outdate] = newestQuestion(async (isNewest) => {
    if (!isSettled.value) timeout(settle, PATIENCE_MS)
    const reply = await InitialRequest(
      api.POSTMSGPAGENOTICE,
      {},
      { systemMsg: Latest, orderMsg: Latest, helpMsg: Latest },
    )
    if (!isNewest()) return
    hasCome ||= Boolean(reply?.data)
    settle()
    if (!reply?.data) return
    const { data } = reply
    const news = places.flatMap(({ kind, name, member }) => {
      const { info, noReadCount = 0 } = data[member] ?? {}
      if (!info?.id) return []
      return { kind, name, preview: previewOf(info), create_time: info.timestamp ?? 0, number: noReadCount }
    })
    const inPlace = (row: Summary) => news.find(({ kind }) => kind === row.kind) ?? (isKnown(row) ? [] : row)
    summaries.value = keepsPlaces ? summaries.value.flatMap(inPlace) : news
  })

  function settle() {
    if (!isSettled.value && !hasCome) {
      keepsPlaces = true
      summaries.value = places.map(({ kind, name }) => ({ kind, name, preview: '', create_time: 0, number: 0 }))
    }
    isSettled.value = true
  }

  return {
    summaries,
    isSettled,
    reload: together(read),
    /** The service has been told. */
    markRead() {
      outdate()
      for (const summary of summaries.value) summary.number = 0
    },
    clear() {
      outdate()
      summaries.value = []
      isSettled.value = keepsPlaces = hasCome = false
    },
  }
}

export const isKnown = ({ create_time }: Summary) => create_time > 0

function previewOf({ title, text = '', message_type }: NonNullable<Shaped<typeof Latest>['info']>) {
  if (message_type === NoticeType.Article && title) return title
  return text.includes('<img') ? '[图文消息]' : text
}
