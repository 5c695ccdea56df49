import { pageOf } from '../engine/lists'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { writeTime } from '../engine/time'
import type { Person, World } from '../engine/world'
import { addCast } from './cast'
import { type Notice, type NoticeKind, noticesOf } from './notice'

/** What the service has to say to people. */
export const notices: Subject = {
  paths: {
    'mes/Message/getLastMsg': signedIn(({ me, world }) => {
      const last = (kind: NoticeKind) => {
        const list = noticesOf(world, me, kind)
        return { info: list.at(-1) ?? {}, noReadCount: list.filter(({ is_read }) => !is_read).length }
      }
      return done({ systemMsg: last('system'), orderMsg: last('order'), helpMsg: last('helpMsg') })
    }),
    // Only system notices come with their time as text.
    'mes/Message/getSystemV2PageList': listOf('system', (notice) => ({
      ...notice,
      timestamp: writeTime(notice.timestamp),
    })),
    'mes/message/getOrderPageList': listOf('order'),
    'mes/Message/geInteractPageList': listOf('helpMsg'),
    'mes/Message/contents': signedIn(({ fields, me, world }) => {
      const notice = findNotice(world, me, fields.id)
      if (notice) notice.is_read = 1
      return notice ? done() : refuse('通知不存在或已删除')
    }),
    'mes/Message/getNoticeDetail': signedIn(({ fields, me, world }) => {
      const notice = findNotice(world, me, fields.id)
      return done(notice ? [notice] : [])
    }),
  },
  tables: () => ({ notices: [] }),
  cast: addCast,
}

/** Newest first. Who asks for a kind has read it. */
function listOf(kind: NoticeKind, toEntry: (notice: Notice) => object = (notice) => notice) {
  return signedIn(({ fields, me, world }) => {
    const all = noticesOf(world, me, kind).toReversed()
    for (const notice of all) notice.is_read = 1
    return done(pageOf(all, fields, toEntry))
  })
}

const findNotice = (world: World, me: Person, id: unknown) =>
  noticesOf(world, me).find((notice) => notice.id === Number(id))
