import { done, type Subject, signedIn } from '../engine/subject'

/** What people have to spend. */
export const wallet: Subject = {
  paths: {
    'user/Bill/purse': signedIn(({ me }) => done({ money: me.coins })),
  },
}
