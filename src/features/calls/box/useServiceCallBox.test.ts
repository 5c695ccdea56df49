import { beforeEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { ann, fakeService, lea, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { permissions } from '@/platform/device/permissions'
import { callEngines } from '@/platform/vendors/callEngines'
import ServiceCallBox from './ServiceCallBox.vue'
import { useServiceCallBox } from './useServiceCallBox'

const SOLD = 'order/Order/isOrder'
const ORDER = 'order/Order/create'
const CREATE = 'rtc/CallLog/createV2'
const service = { ...lea, id: 22, nickname: '客服' }

beforeEach(() => {
  signIn()
  vi.useFakeTimers()
  vi.spyOn(permissions, 'ask').mockResolvedValue('granted')
  vi.spyOn(callEngines, 'isAvailable').mockResolvedValue(true)
})

async function openBox(answers: Parameters<typeof fakeService>[0] = {}) {
  const { asked } = fakeService({ [CREATE]: { data: { token: 't', channelName: 'room' } }, ...answers })
  let box: ReturnType<typeof useServiceCallBox> | undefined
  const use = () => {
    box = useServiceCallBox({
      mark_id: '904',
      to_userinfo: service,
      callInfo: { first_order_minute: 0, services_id: 9 },
    })
    return box
  }
  const made = await openPageWith('pages/module_utterance/chat_kefu', use, {
    draw: () => h(ServiceCallBox, { box: box as ReturnType<typeof useServiceCallBox> }),
  })
  made.isOpen = true
  await settled()
  return { box: made, asked }
}

test.each([
  ['what is not sold costs nothing', ann, { [SOLD]: { code: 0 } }, 0, 1],
  ['minutes that are sold are ordered first', ann, { [ORDER]: { data: { order_id: 'T1' } } }, 1, 1],
  ['a refused order calls nobody', ann, { [ORDER]: { code: 402, msg: '余额不足' } }, 1, 0],
  ['a listener cannot buy them', lea, {}, 0, 0],
])('%s; three taps are one', async (_, me, answers, orders, calls) => {
  signIn(me)
  const { box, asked } = await openBox(answers)
  for (let taps = 0; taps < 3; taps++) {
    box.call()
    await settled(400)
  }
  expect(asked(SOLD)).toEqual([])
  await settled(200)
  expect([asked(SOLD).length, asked(ORDER).length, asked(CREATE).length]).toEqual([1, orders, calls])
  expect(paths().at(-1)).toBe(calls ? 'pages/module_utterance/call' : 'pages/module_utterance/chat_kefu')
  if (orders && !calls) expect(told()).toBe('余额不足')
})

test('only lines that are switched on are offered; a line by phone has no button', async () => {
  const read = () =>
    [...document.querySelectorAll('.lines button, .body p span')].map(({ textContent }) => textContent?.trim())
  const { box } = await openBox()
  expect(read()).toEqual([
    '网络通话1',
    '网络通话2',
    '如果网络通话1无法拨打, 可使用网络通话2',
    '您的隐私全程保护中，请放心使用！',
  ])
  Object.assign($user, { qiniu_call: false, privacy_call: true })
  box.choose(1)
  await settled()
  expect(read()).toEqual([
    '网络通话1',
    '专线通话',
    '为保护您的隐私安全，拨打专线电话会隐藏您的真实手机号，请放心使用！',
  ])
  expect(document.querySelector('[aria-label=拨打]')).toBeNull()
})
