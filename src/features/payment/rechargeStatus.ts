import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import type { RechargeFields } from '@/common/api/user'
import { $user } from '@/common/user'
import { storage } from '@/platform/storage'
import { PayStatus, type Told } from './orderStatus'
import { toFen } from './price'

const Recharge = shape({ much: 'text', gold: 'text', time: 'text' })

/** Recharges have no number: each is known by all that its line says. */
const lineOf = (recharge: Shaped<typeof Recharge>) => Object.values(recharge).join(' ')

function readNewest() {
  const { id: uid = 0, identity_id: identity = 0 } = $user.userinfo
  const fields = { type: 1, cate: 1, identity, uid, limit: 20, page: 1 } as const
  return api.POSTWALLETGETBILL(fields, { list: [Recharge] })
}

/** Asked before coins are paid for: a recharge that is listed by then is not this one. False: the list did not come. */
export async function expectRecharge({ recharge_price, price }: RechargeFields) {
  const list = (await readNewest())?.data?.list
  const last = list?.[0] ? lineOf(list[0]) : ''
  if (list) storage.set('recharge_expected', { fen: [recharge_price, price].map(toFen), last })
  else storage.remove('recharge_expected')
  return list !== undefined
}

/** No list of orders has coins that were bought, and the balance moves for other reasons, too: the wallet's list tells. */
export async function readRechargeStatus(): Promise<Told> {
  const expected = storage.get('recharge_expected')
  const reply = await readNewest()
  if (reply === null) return null
  const list = reply.data?.list
  if (!list || !expected) return
  const place = list.findIndex((one) => lineOf(one) === expected.last)
  if (place < 0 && expected.last) return
  const since = place < 0 ? list : list.slice(0, place)
  return since.some(({ much }) => expected.fen.includes(toFen(much))) ? PayStatus.Paid : Number.NaN
}
