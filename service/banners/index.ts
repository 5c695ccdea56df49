/*
 * Gives out banner strips by place, lists advertisements and hands out the coupon of an
 * advertisement. Titles live in the world, where `addBanners` puts them, and the title also
 * determines the picture path and, through `goals`, the target of a tap. A title without an entry
 * in `goals` is shown with an empty target. Taking a coupon leaves the advertisement's id on the
 * person, which is what prevents a second one.
 */
import { giveFreeTalk } from '../coupons'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import type { World } from '../engine/world'

declare module '../engine/world' {
  interface World {
    /** Titles by the place that shows them. */
    banners: Record<number, string[]>
  }
  interface Person {
    /** Ids of the advertisements whose coupons they took. */
    claimed?: number[]
  }
}

/** Pictures that lead somewhere: strips on top of tabs and pages, and advertisements. */
export const banners: Subject = {
  paths: {
    'slide/Slide/index': ({ fields, world }) => {
      // The place is part of each id: the second title at place 22 becomes 2202. Ids of
      // neighbouring places stay apart as long as a place has no more than 100 titles.
      const place = Number(fields.cate_id)
      return done(
        (world.banners[place] ?? []).map((title, at) => ({
          id: place * 100 + at + 1,
          title,
          image: `/uploads/banner/${title}.png`,
          url: '',
          url_xcx: goals[title] ?? '',
        })),
      )
    },
    'slide/SlideClickCount/update': () => done(),
    'slide/Slide/getAdvertise': () => done(advertisements),
    'coupon/CouponTemplate/receiveExperienceV2': signedIn(({ fields, me, world }) => {
      const id = Number(fields.ids)
      // An advertisement that exists but is not of kind 4, such as 402, is refused just like an
      // unknown id.
      if (!advertisements.some((one) => one.id === id && one.show_type === 4)) return refuse('活动已结束', 2)
      if (me.claimed?.includes(id)) return refuse('您已经领取过了', 2)
      // The list is kept by advertisement, so one coupon does not rule out that of another. It may
      // be absent until the first claim.
      me.claimed = [...(me.claimed ?? []), id]
      giveFreeTalk(world, me)
      return done({}, '领取成功')
    }),
  },
  tables: () => ({ banners: {} }),
}

/**
 * Adds behind the titles already there, so the order of calls is the order shown, and repeating a
 * call shows its titles twice. A place without titles starts from an empty list.
 */
export function addBanners(world: World, place: number, ...titles: string[]) {
  world.banners[place] = [...(world.banners[place] ?? []), ...titles]
}

/** Where a tap leads. */
const goals: Record<string, string> = {
  '说出来，会轻一点': 'module_home/matching/releaseOrder',
  把心事说给懂的人听: 'module_home/matching/releaseOrder',
  '七天睡眠练习，今晚开始': 'module_home/sleepaudi?id=1&curr=0',
  '每天十分钟，学会睡个好觉': 'module_home/sleepaudi?id=1&curr=0',
  '听课，也听见自己': 'module_home/course/myCourse',
  '倾听师进阶课，本周开讲': 'module_home/course/index',
  本周倾听师分享会: 'module_home/course/index',
  新的等级规则说明: 'module_my/master_rules',
  倾听师成长营: 'module_home/train',
}

/** Strips above a directory. Kind 4 gives a coupon, the others lead somewhere. */
const advertisements = [
  { id: 401, title: '送你一张免费倾诉体验券', show_type: 4, url_xcx: '' },
  { id: 402, title: '本月最暖心的倾听师', show_type: 1, url_xcx: 'module_my/rankingList' },
  { id: 403, title: '听听大家怎么说', show_type: 1, url_xcx: 'module_my/positiveReviews' },
].map(({ title, ...one }) => ({ ...one, image: `/uploads/banner/${title}.png` }))
