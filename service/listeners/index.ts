import { done, type Subject, signedIn } from '../engine/subject'
import { sellsMinutes } from '../prices'
import { listeners as entries } from './cast'
import { addCrowd } from './crowd'
import { addListener, listenersOf } from './listener'
import { statusOf } from './rest'
import { topics } from './topics'

const POPUP_DELAY_S = 8

/** Those who listen, and what they listen to. */
export const listeners: Subject = {
  paths: {
    // The first entry has no subjects: its place in the menu is the top of the list.
    'user/Tag/getCateList': () =>
      done([
        { id: 0, name: '全部', is_select: false },
        ...topics.map(({ id, name, subjects }) => ({
          id,
          name,
          is_select: false,
          children: [{ id: 0, name: '全部' }, ...subjects].map((subject) => ({ ...subject, is_select: false })),
        })),
      ]),
    'teacher/Teacher/getPopRec': signedIn(({ me, world }) => {
      const free = listenersOf(world).filter((one) => sellsMinutes(one) && statusOf(one) === 1)
      const teacher =
        free.find(({ listener }) => listener.subjects.some((one) => me.problems?.includes(one))) ?? free[0]
      if (!teacher || me.identity_id) return done({ status: 0 })
      const { id, headimg, nickname, listener } = teacher
      const label = listener.subjects.map((topiclabel) => ({ topiclabel }))
      return done({
        status: 1,
        pop_time: POPUP_DELAY_S,
        teacher: { id, headimg, nickname, label, help_count: listener.helped },
      })
    }),
  },
  cast(world) {
    for (const [rank, entry] of entries.entries()) addListener(world, entry, rank)
  },
  scenes: { crowd: addCrowd },
}
