import { expect, test } from 'vitest'
import { fakeService, lea, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useFixedPackages } from './useFixedPackages'
import { usePackageOpening } from './usePackageOpening'
import { useSessionPrices } from './useSessionPrices'

const SESSIONS = 'teacher/Setup/saveOnceServices'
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
  answers['teacher/Setup/videoService'] = { data: { ...group, open: 0 } }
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
      video: { price, open: true },
    },
  ])
})

test('a switch saves all typed prices, opens what is new first, and goes back alone when it is refused', async () => {
  signIn(lea)
  const entry = { id: 7, title: '一周', price: 60, status: 1, is_define: 0 }
  const { answers, asked } = fakeService({
    'teacher/Setup/getPurposeV2': { data: { status: { call: true, text: false, video: false } } },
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
  await packages.save('text')
  expect(asked(PACKAGES).at(-1)).toEqual({
    item: {
      packagevoice: 1,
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
