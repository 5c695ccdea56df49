import { giveDiscount } from '../coupons'
import { codeFor } from '../engine/files/code'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import type { Person, World } from '../engine/world'

declare module '../engine/world' {
  interface Person {
    /** Who brought this one here. */
    invitedBy?: number
    /** The inviter has been thanked for their first order. */
    hasThanked?: boolean
  }
}

const thanks = { price: 5, min_price: 20, description: '邀请有奖' }

/** People bring friends, and both get something for it. */
export const invitations: Subject = {
  paths: {
    'user/User/getInviteCode': signedIn(({ fields, me, origin }) => {
      const link = `${origin}/${fields.mini_path}?invite_code=${codeOf(me)}`
      return done({ invite_code: codeOf(me), mini_invite_code: codeFor(link) })
    }),
    'system/Config/getConfig': () =>
      done({
        poster_image: '/uploads/poster/invitation.png',
        mini_title: '我在Velqa找到了愿意听我说话的人',
        mini_icon: '/uploads/poster/card.png',
        public_title: '深夜也有人在听，来Velqa坐坐',
        public_description: '新朋友注册就有5元优惠券',
        public_icon: '/uploads/poster/card.png',
      }),
    'user/UserAuth/getJSSDK': ({ fields }) =>
      fields.url
        ? done({ debug: false, appId: 'wx-local', timestamp: 1, nonceStr: 'local', signature: 'local' })
        : refuse('缺少页面地址'),
  },
}

const codeOf = ({ id }: Person) => `V${id}`

/** Somebody has just joined, with the code of whoever told them. */
export function welcomeFriend(world: World, friend: Person, code: unknown) {
  const inviter = Object.values(world.people).find((one) => codeOf(one) === code)
  if (!inviter || inviter === friend) return
  friend.invitedBy = inviter.id
  for (const one of [friend, inviter]) giveDiscount(world, one, thanks)
}

/** A friend's first finished order is worth another thank-you. */
export function thankInviter(world: World, friend: Person) {
  const inviter = world.people[Number(friend.invitedBy)]
  if (!inviter || friend.hasThanked) return
  friend.hasThanked = true
  giveDiscount(world, inviter, thanks)
}
