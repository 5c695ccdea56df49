/** Places in the app that listeners can buy for some days. */
export interface Promotion {
  id: number
  name: string
  /** Where whoever buys it is shown. */
  places: string[]
  /** Yuan for so many days. */
  prices: Record<number, number>
  /** Nobody else fits in. */
  isFull?: boolean
  /** What its picture shows, and what is said of it. */
  picture: string
  words: string[]
}

export const promotions: Promotion[] = [
  {
    id: 1,
    name: '首推广告包',
    places: ['咨询页列表首位展示', '首页“为你推荐”轮播', '智能匹配优先推荐'],
    prices: { 7: 199, 15: 399, 30: 699 },
    picture: '咨询页第一位',
    words: ['打开咨询页的人，最先看到的就是您的名片。', '名片上的头像、标签和声音介绍越完整，来访者越容易点开。'],
  },
  {
    id: 2,
    name: '精选广告包',
    places: ['咨询页列表前列展示', '文章页底部推荐'],
    prices: { 7: 99, 15: 189, 30: 339 },
    picture: '文章页推荐位',
    words: ['读完一篇文章的人，会在文末看到与主题相符的倾听师。'],
  },
  {
    id: 3,
    name: '主题广告包',
    places: ['主题套餐首位展示'],
    prices: { 7: 59, 15: 109 },
    isFull: true,
    picture: '主题套餐首位',
    words: ['您的成长套餐会排在同主题的最前面。'],
  },
]

export const rules = [
  '1、推广服务按天计费，自审核通过、正式上架之日起计算。',
  '2、支付成功后我们会在一个工作日内完成审核，请保持资料完整、真实。',
  '3、审核未通过的，费用将全额退回到您的Velqa豆余额。',
  '4、推广期间如有违规，推广位将提前下架，费用不予退还。',
]
