import { done, type Subject } from '../engine/subject'
import { listeners as entries } from './cast'
import { addCrowd } from './crowd'
import { addListener } from './listener'
import { topics } from './topics'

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
  },
  cast(world) {
    for (const [rank, entry] of entries.entries()) addListener(world, entry, rank)
  },
  scenes: { crowd: addCrowd },
}
