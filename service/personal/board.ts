import { nextId } from '../engine/lists'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import { hoursAgo, nowInSeconds, writeTime } from '../engine/time'

declare module '../engine/world' {
  interface World {
    /** What people have left on listeners' boards, the latest first. */
    boardMessages: BoardMessage[]
  }
}

interface BoardMessage {
  id: number
  to: number
  by: number
  text: string
  created_at: number
}

const MOST_LETTERS = 500

/** Short messages for a listener that everybody can read. */
export const board: Required<Pick<Subject, 'paths' | 'tables' | 'cast'>> = {
  paths: {
    'helps/UserMessage/getUserMessage': ({ fields, me, world }) =>
      done({
        data: world.boardMessages
          .filter(({ to }) => to === Number(fields.uid))
          .map(({ id, to, by, text, created_at }) => ({
            id: by,
            name: world.people[by].nickname,
            img: world.people[by].headimg,
            create_time: writeTime(created_at),
            text,
            showchat: me?.id === to && by !== to ? 1 : 0,
            showdelete: me && [to, by].includes(me.id) ? 1 : 0,
            leav_id: id,
          })),
      }),
    'helps/UserMessage/create': signedIn(({ fields, me, world }) => {
      const to = Number(fields.uid)
      const text = String(fields.content ?? '')
      if (!world.people[to]?.listener) return refuse('倾听师不存在')
      if (!text || text.length > MOST_LETTERS) return refuse('请输入1到500个字')
      const id = nextId(world.boardMessages.map((one) => one.id))
      world.boardMessages.unshift({ id, to, by: me.id, text: keepText(text), created_at: nowInSeconds() })
      return done({}, '留言成功')
    }),
    'helps/UserMessage/delete': signedIn(({ fields, me, world }) => {
      const message = world.boardMessages.find(({ id }) => id === Number(fields.id))
      if (!message || ![message.to, message.by].includes(me.id)) return refuse('留言不存在或已删除')
      world.boardMessages = world.boardMessages.filter((one) => one !== message)
      return done({}, '删除成功')
    }),
  },
  tables: () => ({ boardMessages: [] }),
  cast(world) {
    world.boardMessages = left.map(([to, by, text], at) => ({
      ...{ id: left.length - at, to, by, text },
      created_at: hoursAgo(at * 40 + 5),
    }))
  },
}

const left: [to: number, by: number, text: string][] = [
  [27, 1002, '老师，今天终于睡了一个整觉，来报个喜。'],
  [27, 15, '谢谢那天凌晨的你。'],
  [27, 1006, '考完了！等成绩的日子也可以来找你说话吗？'],
  [2003, 1007, '岚姐，宝宝会笑了。'],
]
