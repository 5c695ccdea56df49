import { expect, test } from 'vitest'
import { $store } from '@/common/store'
import { confirm, fakeService, lea, openStill, settled, signIn } from '@/common/testing'
import { leaveAccount } from '@/common/user/leave'
import { dialog } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { menuFor, ORDER_TAKING, type Viewer } from './menu'
import { useMe } from './useMe'

const VIEWER = 'user/User/getV3UserInfo'
const MESSAGES = 'user/Msg/getList'
const BANNERS = 'slide/Slide/index'
const STATE = 'user/User/setupOnlineStatus'

test.each<[string, Viewer, string[][]]>([
  [
    'a user for whom payments are hidden',
    { identity: 0, hidesPayment: true, join_us: true, my_teen_pop: true },
    [['钱包'], ['申请咨询师/倾听师'], ['关注我们', '联系客服', '投诉反馈', '关于Velqa']],
  ],
  [
    'a counsellor whom the service does not promote',
    { identity: 2, isRisky: true, business_cooperation: true },
    [
      ['钱包', '订单'],
      ['设置价格', '自动回复', '设置引导语', '接单状态', '休息时间', '倾听师设置'],
      ['成为督导', '时长证明', '倾听师手册'],
      ['关注我们', '商务合作', '联系客服', '投诉反馈', '关于Velqa'],
    ],
  ],
])('the menu of %s', (_, viewer, titles) => {
  expect(menuFor(viewer).map((group) => group.map(({ title }) => title))).toEqual(titles)
})

test('what the service says after somebody has left the tab waits there for them, and nobody is reminded elsewhere', async () => {
  signIn({ ...lea, online_state: 0 })
  let tell = (_: Response) => {}
  const { answers } = await openStill('pages/my/my', useMe, {
    [VIEWER]: { data: { user: { ...lea, online_state: 0 } } },
    [MESSAGES]: () => new Promise<Response>((resolve) => (tell = resolve)),
  })
  await settled(50)
  await pages.push('pages/module_my/about')
  tell(Response.json({ code: 1, data: [{ msg: '下周系统维护' }] }))
  await settled(20_000)
  expect(dialog.value).toBeUndefined()
  answers[MESSAGES] = { data: [] }
  await pages.back()
  await settled(50)
  expect(dialog.value).toMatchObject({ content: '下周系统维护' })
})

test('the coupon of somebody who has left is not shown to whoever comes next', async () => {
  signIn()
  let tell = (_: Response) => {}
  const { page, answers } = await openStill('pages/my/my', useMe, {
    'coupon/CouponUser/remind': () => new Promise<Response>((resolve) => (tell = resolve)),
  })
  await settled(50)
  leaveAccount()
  tell(Response.json({ code: 1, data: { countdown: 600, price_text: '20元' } }))
  await settled(50)
  expect(page.me.coupon).toBeUndefined()

  signIn()
  answers['coupon/CouponUser/remind'] = { data: { countdown: 600, price_text: '5元' } }
  await pages.push('pages/module_my/about')
  await pages.back()
  await settled(50)
  expect(page.me.coupon).toMatchObject({ price_text: '5元' })
})

test('refused banners leave no empty place, and those that were there stay', async () => {
  signIn(lea)
  const { page, answers } = await openStill('pages/my/my', useMe, { [BANNERS]: { code: 406, msg: '', data: null } })
  await settled(50)
  expect(page.me.banners).toEqual([])
  const showAgain = async (answer: (typeof answers)[string]) => {
    answers[BANNERS] = answer
    await pages.push('pages/module_my/about')
    await pages.back()
    await settled(50)
    return page.me.banners?.length
  }
  expect(await showAgain({ data: [{ id: 1, image: '/1.png' }] })).toBe(1)
  expect(await showAgain({ code: 406, msg: '', data: null })).toBe(1)
})

test('a resting listener is reminded once, after what the service has to say, and takes orders again', async () => {
  signIn({ ...lea, online_state: 1 })
  $store.hide_payment_ios = false
  const { page, answers, asked } = await openStill('pages/my/my', useMe, {
    [VIEWER]: { data: { user: { ...lea, online_state: 0 }, fans: 3 } },
    [MESSAGES]: { data: [{ msg: '下周系统维护' }] },
  })
  const { me } = page
  await settled(50)
  const stateShown = () => me.noteOf({ id: ORDER_TAKING, title: '', icon: 'bell' })
  expect([me.counters[3].val, stateShown(), dialog.value]).toMatchObject([3, '休息中', { content: '下周系统维护' }])
  confirm()
  page.tab.pointsNotice.value = '您昨天获得了3积分'
  await settled(10_000)
  expect(dialog.value).toBeUndefined()
  page.tab.pointsNotice.value = ''
  await settled(1000)
  expect(dialog.value).toMatchObject({ confirmText: '设置为可接单' })
  answers[STATE] = { code: 1 }
  confirm()
  await settled(10)
  expect([asked(STATE), stateShown()]).toEqual([[{ online_state: 1 }], '可接单'])
})

test('who is busy stays so, whatever was asked for before they said it', async () => {
  signIn({ ...lea, online_state: 1 })
  const answer: (() => void)[] = []
  const { page } = await openStill('pages/my/my', useMe, {
    [VIEWER]: () => new Promise((done) => answer.push(() => done({ data: { user: { ...lea, online_state: 1 } } }))),
  })
  await settled(50)
  await page.orderTaking.save(2)
  for (const tell of answer) tell()
  await settled(50)
  expect(page.me.noteOf({ id: ORDER_TAKING, title: '', icon: 'bell' })).toBe('忙碌中')
})

test('nobody rests without having said so twice', async () => {
  signIn({ ...lea, online_state: 1 })
  const { asked } = fakeService({ [VIEWER]: { data: { user: { ...lea, online_state: 1 } } } })
  const { page } = await openStill('pages/my/my', useMe, { [VIEWER]: { data: { user: { ...lea, online_state: 1 } } } })
  page.orderTaking.save(0)
  await settled(10)
  expect([asked(STATE), dialog.value]).toMatchObject([[], { title: '温馨提示' }])
  expect(pages.isTop('pages/my/my')).toBe(true)
})
