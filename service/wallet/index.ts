import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { balanceOf } from './book'
import { addCast } from './cast'
import { coinBill } from './coinBill'
import { figuresOf } from './figures'
import { incomeBill, storeBill } from './incomeBill'
import { managedStore } from './store'
import { addAccounts, withdrawals } from './withdrawals'

export { earn, moveCoins, SERVICE_FEE, settle, takeBack, toCents } from './book'

/** What people have to spend and what listeners have earned, and where it went. */
export const wallet: Subject = {
  paths: {
    ...withdrawals.paths,
    'user/Bill/purse': signedIn(({ me, world }) => {
      const { all, free, waiting } = balanceOf(world, me)
      return done({
        money: me.coins,
        estimateIncomeBalance: all.toFixed(2),
        incomeBalance: free.toFixed(2),
        pendingIncomeBalance: waiting.toFixed(2),
      })
    }),
    'user/Bill/getGoldPageList': signedIn(({ fields, me, world }) => done(coinBill(world, me, fields))),
    'user/Bill/getBillV2': signedIn(({ fields, me, world }) => done(incomeBill(world, me, fields))),
    'shop/Balance/getPageList': signedIn(({ fields, me, world }) => {
      const id = managedStore(me)
      return id ? done(storeBill(world, id, fields)) : refuse('只有门店管理员可以查看')
    }),
    'user/User/getOperatings': signedIn(({ fields, me, world }) =>
      done(figuresOf(world, me, Number(fields.type) === 2)),
    ),
  },
  tables: () => ({ book: [], withdrawals: [] }),
  cast(world) {
    addAccounts(world)
    addCast(world)
  },
  reviews: withdrawals.reviews,
}
