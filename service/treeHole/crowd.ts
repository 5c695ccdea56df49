import { hoursAgo } from '../engine/time'
import type { World } from '../engine/world'
import { crowd } from '../people/crowd'
import { categories } from './texts'

const COUNT = 500
const FIRST_ID = 1001

const beginnings = [
  '凌晨三点，',
  '下班路上，',
  '刚挂了电话，',
  '又下雨了，',
  '搬家的第一晚，',
  '等外卖的时候，',
  '公交坐过了站，',
]
const ends = [
  '突然很想有个人问我今天过得好不好。',
  '发现自己已经很久没有大声笑过了。',
  '把想说的话写了又删，最后发给了自己。',
  '给妈妈打了个电话，说一切都好。其实不是。',
  '在楼下坐了二十分钟才上去，那二十分钟谁也不用应付。',
]

/** A square that one can scroll for an evening: by name and without one, long and short, with pictures. */
export function addCrowd({ posts }: World) {
  for (let at = 0; at < COUNT; at++) {
    const id = FIRST_ID + at
    const sentences = 1 + (at % 9 === 0 ? 8 : at % 3)
    posts[id] = {
      id,
      by: crowd[(at * 37) % crowd.length].id,
      isAnonymous: at % 4 === 0,
      category: categories[1 + (at % (categories.length - 1))].id,
      text:
        beginnings[at % beginnings.length] +
        Array.from({ length: sentences }, (_, n) => ends[(at + n) % ends.length]).join(''),
      photos: Array.from({ length: at % 5 === 2 ? 1 + (at % 9) : 0 }, (_, n) => `/uploads/post/crowd-${at}-${n}.png`),
      likes: (at * 13) % 90,
      likedBy: [],
      created_at: hoursAgo(1) - (COUNT - at) * 600,
    }
  }
}
