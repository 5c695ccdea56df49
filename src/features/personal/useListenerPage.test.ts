import { expect, test } from 'vitest'
import { $store } from '@/common/store'
import { ann, fakeService, lea, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { useListenerPage } from './useListenerPage'

const PERSON = 'user/User/getTeacherPersonalV3'
const MINUTE = 'teacher/Goods/getMinuteData'
const FIGURES = 'order/Order/getPersonalAssemble'
const HIDDEN = 'teacher/Teacher/hidden'
const VERIFY = 'im/Mark/verify'
const REMIND = 'user/UserSetup/callOnline'

const lin = { id: 27, uid: 27, nickname: '知夏', identity: 1, is_orders: 1, verify: { isVerify: true } }
const minute = { is_minute: 1, price: 2, is_order_frist: 0, first_order_minute: 0 }

async function open({ person = {}, price = {}, query = {}, ...more }: Record<string, object> = {}) {
  const service = fakeService({
    [PERSON]: { data: { ...lin, ...person } },
    [MINUTE]: { data: { minute_data: { ...minute, ...price } } },
    [VERIFY]: { data: { url: '/chat/15/27/903' } },
    ...more,
  })
  const page = await openPageWith('pages/module_my/personal', useListenerPage, { query: { id: 27, auth: 1, ...query } })
  await settled()
  return { ...service, page }
}

test.each<[string, Record<string, object>, string | null]>([
  ['a price', {}, '￥2/分钟'],
  ['free minutes', { price: { is_order_frist: 1, first_order_minute: 10 } }, '免费10分钟'],
  ['nothing where no minutes are sold', { price: { is_minute: 0 } }, null],
  ['nothing while they take no orders', { person: { is_orders: 0 } }, null],
  ['nothing when the price did not come', { [MINUTE]: { code: 0 } }, null],
])('the call offers %s', async (_, service, offer) => {
  signIn()
  expect((await open(service)).page.callOffer).toBe(offer)
})

test('where payments are hidden there is no button to call', async () => {
  $store.hide_payment_ios = true
  expect((await open()).page.callOffer).toBeNull()
})

test.each<[viewer: typeof ann, teacher_type: number, identity: number, layer: string]>([
  [ann, 0, 1, '2'],
  [lea, 0, 1, '1'],
  [lea, 0, 4, '2'],
  [lea, 4, 4, '1'],
])(
  'who calls as %o of grade %i somebody of identity %i enters by layer %s',
  async (viewer, teacher_type, identity, layer) => {
    signIn({ ...viewer, teacher_type })
    const { page } = await open({ person: { identity } })
    await page.call()
    expect(pages.top?.query).toEqual({ param: '/chat/15/27/903', layer })
  },
)

test('a package stays chosen on the way into the chat, unless no orders are taken', async () => {
  signIn()
  for (const is_orders of [1, undefined]) {
    await (await open({ person: { is_orders } })).page.order(2705)
    expect(pages.top?.query).toMatchObject({ layer: '1', servicestype: '2705' })
  }
  await (await open({ person: { is_orders: 0 } })).page.order(2705)
  expect(pages.top?.query).toMatchObject({ layer: '1', servicestype: '' })
})

test('a slow figure holds nothing back; what did not come is asked for again', async () => {
  const { page, answers, asked } = await open({ [PERSON]: { code: 0 }, [FIGURES]: { code: 0 } })
  expect([page.state, page.canTalk, page.figures.hasFailed]).toEqual(['failed', false, true])
  answers[PERSON] = { data: lin }
  await page.load()
  expect([page.state, page.canTalk]).toEqual(['ready', true])
  expect(asked(HIDDEN)).toEqual([])
  answers[FIGURES] = { data: { help: 3286 } }
  await pages.push('pages/module_my/about')
  await pages.back()
  await settled()
  expect(page.figures.content?.help).toBe(3286)
})

test('a visitor who wants a listener to come is led to the log-in, and then finds everything as it is for them', async () => {
  const { page, answers, asked } = await open()
  await page.askToCome()
  await settled()
  expect([paths().at(-1), asked(REMIND)]).toEqual(['pages/login/login', []])

  answers[MINUTE] = { data: { minute_data: { ...minute, is_order_frist: 1, first_order_minute: 10 } } }
  answers[HIDDEN] = { data: { type: 0 } }
  signIn()
  await pages.back()
  await settled()
  expect([page.callOffer, asked(PERSON).length, asked(HIDDEN)]).toEqual(['免费10分钟', 2, [{ uid: 27 }]])
  await page.askToCome()
  expect([asked(REMIND), told()]).toEqual([[{ tid: 27 }], '设置成功,已通知倾听师尽快上线,上线后将会提醒您'])
})

test('nobody can be talked to while suspended, and nobody reports themselves', async () => {
  signIn()
  const { page } = await open({ [HIDDEN]: { data: { type: 6 } } })
  expect([page.canTalk, page.isOwn]).toEqual([false, false])
  signIn(lea)
  expect((await open()).page.isOwn).toBe(lea.id === 27)
})

test.each([
  ['baidu_agent', 'baidu_agent', 1],
  ['elsewhere', undefined, 0],
])('a visit from %s', async (source, kept, count) => {
  const { asked } = await open({ query: { source } })
  expect([storage.get('qssetupSource') || undefined, asked('teacher/Teacher/teacherHomePageUv').length]).toEqual([
    kept,
    count,
  ])
})
