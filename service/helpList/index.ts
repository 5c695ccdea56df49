/*
 * Shows listeners the people who have named a problem, and sells them access to the whole list.
 * Categories narrow the list by matching subjects against those problems. Access is read from the
 * orders: it holds while an order for the ware JSBZY hasn't reached its end. seekersOf and
 * seesAllUsers are exported, and the home page uses them for its own short list.
 */
import { cut } from '../engine/lists'
import { done, type Subject, signedIn } from '../engine/subject'
import { nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'
import { boughtBy, endOf } from '../orders/order'
import { findWare } from '../prices/wares'

/** People who ask for help, as listeners see them; they pay for the whole list. */
export const helpList: Subject = {
  paths: {
    'user/Tag/getList': () => done({ open: true, list: categories }),
    'user/User/getUserPageListByVipV3': signedIn(({ fields, world }) => {
      // The two tabs share out the same people by id: those divisible by 4 go to the other tab,
      // all the rest to this one. So 1003 appears under tab 1 and 1004 doesn't.
      const isNow = Number(fields.vip_tab) === 1
      // Both an unknown tag and the category with id 0 leave the list unfiltered.
      const category = categories.find(({ id }) => id === Number(fields.tag_id))
      const found = seekersOf(world)
        .filter(({ id }) => id % 4 > 0 === isNow)
        .filter(({ problems }) => !category?.id || problems?.some((problem) => category.subjects.includes(problem)))
      // cut runs after the filters, so pages are counted within the chosen tab and category.
      return done({
        list: cut(found, fields).map(({ id, nickname, headimg, online_state, problems }) => ({
          id,
          nickname,
          headimg,
          sock_online: online_state,
          active_tip: isNow ? `正在为“${problems?.[0]}”找人倾诉` : '三天前来过',
        })),
      })
    }),
    'teacher/TeacherOrder/getVipData': ({ world }) => {
      const ware = findWare(world, 'JSBZY')
      // An empty list, not a refusal, when the ware can't be found.
      return done(ware ? [{ id: ware.id, title: '解锁全部用户', day: ware.days, price: ware.price, discount: '' }] : [])
    },
    'teacher/TeacherOrder/isOrder': signedIn(({ me, world }) =>
      done({ is_vip_order: seesAllUsers(world, me) ? 1 : 0 }),
    ),
  },
}

/**
 * The subjects must match the wording of people's problems exactly, since includes compares whole
 * texts.
 */
const categories = [
  { id: 0, name: '全部', subjects: [] as string[] },
  { id: 1, name: '感情', subjects: ['失恋分手', '异地恋', '婚前焦虑', '安全感'] },
  { id: 2, name: '睡眠', subjects: ['失眠'] },
  { id: 3, name: '工作学习', subjects: ['加班倦怠', '考研考公', '裸辞迷茫'] },
]

/**
 * Leaves out anyone with an identity_id and anyone whose problems are missing or empty, so
 * problems[0] exists for everybody returned.
 */
export const seekersOf = (world: World) =>
  Object.values(world.people).filter(({ problems, identity_id }) => !identity_id && problems?.length)

/** Until the days that a listener has paid for are over. */
export function seesAllUsers(world: World, me: Person) {
  const ware = findWare(world, 'JSBZY')
  // One running order is enough, so an older one that has ended does no harm. Nothing is stored
  // about access; it lapses by itself once endOf has passed.
  return boughtBy(world, me).some((order) => order.goods_id === ware?.id && endOf(order) > nowInSeconds())
}
