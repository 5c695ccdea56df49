import { expect, test } from 'vitest'
import { fakeService, lea, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useDesignedPackages } from './packages/useDesignedPackages'
import { useFixedPackages } from './packages/useFixedPackages'
import { usePackageOpening } from './packages/usePackageOpening'
import { useServiceSettings } from './packages/useServiceSettings'
import { callSessions } from './sessions/sessionKinds'
import { useSessionPage } from './sessions/useSessionPage'
import { useSessionPrices } from './sessions/useSessionPrices'
import { useMinutePrice } from './useMinutePrice'

const SESSIONS = 'teacher/Setup/saveOnceServices'
const MINUTE = 'teacher/Goods/getCallPrice'
const SET_MINUTE = 'teacher/Goods/setCallPrice'
const PACKAGES = 'teacher/Setup/setPackageSaveV2'
const PAGE = 'pages/module_my/setPrice'
const silence = () => new Response(null, { status: 502 })
const group = { price15: 5, price15_status: 1, price30: 10, price30_status: 0, price60: 18, price60_status: 1, open: 1 }

test('only changed prices are sent, all together; a load fills what is untouched, and nothing before it has come', async () => {
  signIn(lea)
  const { answers, asked } = fakeService({
    'teacher/Setup/textService': { data: group },
    'teacher/Setup/callService': { data: group },
    'teacher/Setup/videoService': silence,
  })
  const sessions = await openPageWith(PAGE, useSessionPrices)
  await settled()
  expect(sessions.form.state).toBe('failed')
  await sessions.form.submit()
  // A price of which nothing is told would be sent back as 0.
  answers['teacher/Setup/videoService'] = { data: { open: 1 } }
  await sessions.form.load()
  expect(sessions.form.state).toBe('failed')
  answers['teacher/Setup/videoService'] = { data: { ...group, price60: null, open: 0 } }
  await sessions.form.load()
  expect([sessions.isWaiting('text', 30), sessions.isOn('video')]).toEqual([true, false])
  sessions.form.fields.text_price15 = '5'
  await sessions.form.submit()
  expect([told(), asked(SESSIONS)]).toEqual(['单次服务未修改', []])

  sessions.form.fields.text_price15 = ''
  answers['teacher/Setup/textService'] = { data: { ...group, price15: 6, price30: 11 } }
  await sessions.form.load()
  sessions.setOn('video', true)
  await sessions.form.submit()
  const price = { price15: 5, price30: 10, price60: 18 }
  expect(asked(SESSIONS)).toEqual([
    {
      text: { price: { price15: 0, price30: 11, price60: 18 }, open: 1 },
      call: { price, open: 1 },
      video: { price: { ...price, price60: 0 }, open: true },
    },
  ])
})

test('a price whose answer was lost is neither called lost nor sent again', async () => {
  signIn(lea)
  // Whoever has never sold minutes has told neither.
  const { answers, asked } = fakeService({ [MINUTE]: { data: { open: null, price: null, status: 1 } } })
  answers[SET_MINUTE] = () => {
    answers[MINUTE] = { data: { open: 1, price: 3.5, status: 0 } }
    return silence()
  }
  let taken = 0
  const own = await openPageWith(PAGE, () => useMinutePrice({ onTaken: () => taken++ }))
  await settled()
  Object.assign(own.form.fields, { open: true, price: '3.5' })
  await own.form.submit()
  expect([taken, own.isWaiting, asked(SET_MINUTE).length]).toEqual([1, true, 1])
})

test('a switch saves all typed prices, opens what is new first, and goes back alone when it is refused', async () => {
  signIn(lea)
  const entry = { id: 7, title: '一周', price: 60, status: 1, is_define: 0 }
  const { answers, asked } = fakeService({
    // Whoever has never opened any has no state of them.
    'teacher/Setup/getPurposeV2': { data: { status: null } },
    'teacher/Setup/packageWzList': { data: [entry] },
    'teacher/Setup/packageOpenStatus': { data: { status: true } },
    [PACKAGES]: { code: 0, msg: '一周不能低于50元' },
  })
  const packages = await openPageWith(PAGE, () => useFixedPackages(() => {}))
  await settled()
  packages.type(7, '49')
  await packages.save('text')
  expect([packages.switches.text, packages.priceOf(entry), asked('teacher/Setup/openPackageWz').length]).toEqual([
    false,
    '49',
    1,
  ])

  answers[PACKAGES] = {}
  packages.type(7, '70')
  await Promise.all([packages.save('text'), packages.save('video'), packages.save('video')])
  expect(asked(PACKAGES).at(-1)?.item).toMatchObject({ packagetext: 0, packagevideo: 1 })
  expect(asked(PACKAGES).at(-2)).toEqual({
    item: {
      packagevoice: 0,
      packagetext: 1,
      packagevideo: 0,
      thlist: [],
      wzList: [{ ...entry, price: '70' }],
      spList: [],
    },
  })
  expect(packages.priceOf(entry)).toBe(60)
})

test('packages are opened by one request, and the page leaves only once they are', async () => {
  signIn(lea)
  const { answers, asked } = fakeService({ 'teacher/Setup/openPackageAll': silence })
  const opening = await openPageWith('pages/module_utterance/package_open', usePackageOpening, {
    query: { type: 'taocan' },
  })
  await opening.submit()
  expect(told()).toBe('请开启套餐')
  for (const one of opening.switches) one.isOn = true
  await opening.submit()
  expect(paths()).toHaveLength(2)
  answers['teacher/Setup/openPackageAll'] = {}
  await opening.submit()
  expect([asked('teacher/Setup/openPackageAll').length, pages.top?.path]).toEqual([2, 'pages/home/home'])
})

test('a length of calls is sent back as it came until it is touched; one refused price takes no other along', async () => {
  signIn(lea)
  const { answers, asked } = fakeService({
    'teacher/Setup/callSetup': {
      data: [2, null, 1].map((minutes) => ({ tax: minutes && '9.29', minutes, status: 1 })),
    },
    'teacher/Setup/submitCallSetup': { code: 0, msg: '价格有误' },
  })
  const page = await openPageWith('pages/module_my/callsetup', () => useSessionPage(callSessions))
  await settled()
  expect(page.rows.map(({ isOn, priceWithFee }) => [isOn, priceWithFee])).toEqual([
    [true, '9.90'],
    [false, '0.00'],
    [true, '9.90'],
  ])
  page.setOn(30, true)
  page.setOn(30, false)
  await page.form.submit()
  expect(told()).toBe('通话服务未修改')

  page.edit(60)
  page.typed = '18'
  await page.form.load()
  expect(page.typedWithFee).toBe('19.19')
  page.takeOver()
  await page.form.submit()
  expect(page.rows[2].price).toBe('18')
  answers['teacher/Setup/submitCallSetup'] = { msg: '提交成功' }
  // Meanwhile somebody has changed another one in a second window.
  answers['teacher/Setup/callSetup'] = { data: [2, 0, 1].map((minutes) => ({ tax: '12', minutes, status: 1 })) }
  await page.form.submit()
  expect(asked('teacher/Setup/submitCallSetup').at(-1)).toEqual({
    list: [
      { message: '12', tax: '12', minutes: 2, type: '1' },
      { message: '12', tax: '12', minutes: 0, type: '2' },
      { message: '18', tax: '18', minutes: 1, type: '3' },
    ],
  })
  expect([told(), page.rows[2].price]).toEqual(['提交成功', '12'])
})

test('the packages’ page tells which prices are new, and opens only what was off', async () => {
  signIn(lea)
  const entry = (id: number) => ({ id, title: `${id}`, price: 60, tax_price: 63.96, status: 1, is_define: 0 })
  const { asked, answers } = fakeService({
    'teacher/Setup/getPurposeV2': { data: { status: { call: true, text: false }, refundstatus: true } },
    'teacher/Setup/packageThList': { data: [entry(1), entry(2)] },
    'teacher/Setup/packageWzList': { data: [entry(3)] },
    'teacher/Setup/packageV2List': { data: [{ ...entry(4), is_define: 1 }, entry(5)] },
    'teacher/Setup/packageOpenStatus': { data: { status: true } },
  })
  const settings = await openPageWith('pages/module_my/set_server', useServiceSettings, { query: { type: 'taocan' } })
  await settled()
  settings.type(2, '100')
  // Whatever has a price field is sent, also one that came with the listener's own.
  settings.type(5, '70')
  expect(settings.categories[0].list.map(settings.priceWithFee)).toEqual([63.96, '106.60', 63.96, '74.62'])
  await settings.save()
  await settings.save('call')
  await settings.save('text')
  expect(asked('teacher/Setup/packageOpenStatus').map(({ type }) => type)).toEqual(['', 'THTC', 'WZTC'])
  expect([asked('teacher/Setup/openPackageTh'), asked('teacher/Setup/openPackageWz').length]).toEqual([[], 1])
  const flags = (...places: number[]) => places.map((zhi) => ({ zhi }))
  expect(asked('teacher/Setup/setPackageSaveV2')[0]).toEqual({
    item: {
      ...{ packagevoice: 1, packagetext: 0, thsfxg: flags(0, 1, 0), wzsfxg: flags(0, 0, 0) },
      thlist: [entry(1), { ...entry(2), price: '100', tax_price: 100 }, { ...entry(5), price: '70', tax_price: 70 }],
      wzList: [entry(3)],
    },
  })

  // A refusal does not say that there are none: without the list nothing is saved.
  const saved = asked('teacher/Setup/setPackageSaveV2').length
  answers['teacher/Setup/packageThList'] = { code: 406, data: [] }
  await settings.save()
  expect(asked('teacher/Setup/setPackageSaveV2')).toHaveLength(saved)
})

test('a switch that was flipped stays so when a part of an earlier reading comes late', async () => {
  signIn(lea)
  const LIST = 'teacher/Setup/packageV2List'
  const STATUS = 'teacher/Setup/customPackageOpenStatus'
  const { answers } = fakeService({ [STATUS]: { data: { open: null } }, [LIST]: { data: [] } })
  const packages = await openPageWith(PAGE, useDesignedPackages)
  await settled()
  expect(packages.state).toBe('ready')
  let arrive = () => {}
  answers[LIST] = () => new Promise<object>((resolve) => (arrive = () => resolve({ data: [] })))
  const reading = packages.load()
  await settled()
  Object.assign(answers, { [STATUS]: { data: { open: 1 } }, [LIST]: { data: [] } })
  await packages.flip()
  arrive()
  await reading
  expect(packages.isOn).toBe(true)
})
