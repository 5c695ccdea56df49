const fairness = {
  name: '公平说明',
  sub: ['榜单每日0点更新。', '刷单、虚假交易一经核实，取消上榜资格。'],
}

/** What stands behind the boards, by their names in the app. */
export const rules = {
  leaderboard: {
    title: '总排行榜规则',
    list: [{ name: '排名依据', sub: ['按累计收益排序，收益相同时按服务经验排序。'] }, fairness],
  },
  new_star_list: {
    title: '新星榜单规则',
    list: [{ name: '谁可以上榜', sub: ['入驻不久的新倾听师。', '按所选时间内的收益排序。'] }, fairness],
  },
  take_order_list: {
    title: '接单榜单规则',
    list: [{ name: '排名依据', sub: ['按所选时间内完成支付的订单数排序。'] }, fairness],
  },
}
