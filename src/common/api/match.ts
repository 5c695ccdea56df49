import { post } from './endpoint'

export const match = {
  GETMATCHCANCEL: post('match/MatchOrder/cancel'),
  GETMATCHORDERCONFIRM: post('match/MatchOrder/confirm'),
  GETMATCHORDERCREATE: post('match/MatchOrder/createV2'),
  GETMATCHORDERGETCONFIG: post('match/MatchOrder/getConfigV2'),
  GETMATCHORDERGETORDERING: post('match/MatchOrder/getOrderIngV3'),
  GETMATCHRETRYORDER: post('match/MatchOrder/retryOrderV2'),
}
