import { cut } from '../engine/lists'
import { type Call, done, type Subject } from '../engine/subject'
import { hoursAgo, writeTime } from '../engine/time'
import type { World } from '../engine/world'
import { type Post, toEntry } from '../treeHole/post'

const FIRST_ID = 500

/** What somebody has told or answered where all can read it. */
export const activity: Required<Pick<Subject, 'paths' | 'cast'>> = {
  paths: {
    'helps/Help/dynamicList': ({ fields, world }) => done(cut(postsOf(world, fields), fields)),
    'helps/Help/moreDynamicList': ({ fields, world }) =>
      done(
        cut(postsOf(world, fields), fields).map(({ help_id, conten, title, count, create_time }) => ({
          ...{ help_id, conten, type: title, commentsnum: count, create_time },
        })),
      ),
    'helps/HelpComments/answerList': ({ fields, world }) => done(answersOf(world, fields)),
    'helps/HelpComments/moreAnswerList': ({ fields, world }) => done(cut(answersOf(world, fields), fields)),
  },
  cast({ answers }) {
    for (const [place, [by, post, text, time = 0]] of told.entries()) {
      const id = FIRST_ID + told.length - place
      const at = hoursAgo(place * 11 + 2)
      answers[id] = { id, by, post, text, time, type: time ? 2 : 1, at, likedBy: [] }
    }
  },
}

type Fields = Call['fields']

/** What they have written without a name stays nobody's. */
const postsOf = (world: World, { id }: Fields) =>
  Object.values(world.posts)
    .filter(({ by, isAnonymous, waits }) => by === Number(id) && !isAnonymous && !waits)
    .reverse()
    .map((post) => toEntry(world, post))

const answersOf = (world: World, { id }: Fields) =>
  Object.values(world.answers)
    .filter(({ by, post, waits }) => by === Number(id) && !waits && isKnown(world.posts[post], by))
    .sort((a, b) => b.at - a.at)
    .map((answer) => {
      const { help_id, conten, title, count } = toEntry(world, world.posts[answer.post])
      const { nickname, headimg } = world.people[answer.by]
      return {
        ...{ help_id, nickname, headimg, conten, title, commentsnum: count },
        comments_id: answer.id,
        type2: answer.time ? 2 : 1,
        conten2: answer.text,
        time: answer.time,
        create_time: writeTime(answer.at),
      }
    })

/** Beneath an anonymous post its author stays unknown. */
const isKnown = (post: Post | undefined, by: number) => post && !(post.isAnonymous && post.by === by)

const told: [by: number, post: number, content: string, time?: number][] = [
  [27, 308, '先别急着骂自己脆弱。被一个小孩的笑碰到，说明你心里还有很软的地方。今晚早点睡，明天准点走一次试试。'],
  [27, 307, '两个蛋很好。慢慢来，十六天已经走了很远。'],
  [27, 302, 'uploads/im/27-answer.mp3', 3000],
  [27, 303, '那个“哈哈”也可能是TA不知道怎么开口。想TA的话，可以先发一句“刚刚路过我们以前常去的店”。'],
  [27, 301, '房间大，是因为刚刚两个人的声音还在里面。挂掉以后放一首歌，等它小下来。'],
  [27, 304, '手停下来不等于不想结。写不下去的那张，是写给谁的？'],
  [2005, 307, '加两个蛋的人，运气不会太差。'],
]
