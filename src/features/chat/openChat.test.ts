import { beforeEach, expect, test } from 'vitest'
import { fakeService, openPageWith, signIn, told } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { layerOf, openChat } from './openChat'

beforeEach(() => signIn())

async function openWith(answer: object | Promise<object>) {
  const service = fakeService({ 'im/Mark/verify': () => answer })
  await openPageWith('pages/utterance/utterance', () => {})
  return service
}

test('opens the chat that the service names, once for two hasty taps', async () => {
  const { sent } = await openWith({ data: { url: '/chat/15/27/903' } })
  const taps = [openChat(27, { layer: 2, channel: 4 }), openChat(27, { layer: 1 })]
  expect(await Promise.all(taps)).toEqual([true, undefined])
  expect(sent.map(({ fields }) => fields)).toContainEqual({ tid: 15, fid: 27, channel: 4 })
  expect(pages.top).toMatchObject({
    path: 'pages/module_utterance/chat',
    query: { param: '/chat/15/27/903', layer: '2' },
  })
})

test('another request that names the chat takes the place of the check', async () => {
  const { asked } = await openWith({ code: 0 })
  const ask = async () => ({ code: 1, msg: '', data: { url: '/chat/15/27/903' } })
  expect(await openChat(27, { ask, replaces: true })).toBe(true)
  expect(asked('im/Mark/verify')).toEqual([])
  expect(pages.stack).toMatchObject([{ query: { param: '/chat/15/27/903' } }])
})

test.each([
  ['a refusal', { code: 0, msg: '对方暂时不接收你的消息' }, 'pages/utterance/utterance', '对方暂时不接收你的消息'],
  ['any other code', { code: 7, msg: '稍后再试' }, 'pages/utterance/utterance', '稍后再试'],
  ['a lost network', new Response('', { status: 502 }), 'pages/utterance/utterance', '网络没有响应，请检查后再试'],
  ['an answer without a chat', { data: {} }, 'pages/utterance/utterance', undefined],
  ['a session that the service does not know', { code: -1 }, 'pages/login/login', undefined],
])('%s opens no chat', async (_, answer, path, text) => {
  await openWith(answer)
  expect(await openChat(27)).toBe(false)
  expect([pages.top?.path, told()]).toEqual([path, text])
})

test('whoever leaves the page gives the chat up, and can open another one at once', async () => {
  let answer = (_: object) => {}
  const slow = new Promise<object>((resolve) => {
    answer = resolve
  })
  const { answers } = await openWith(slow)
  const opening = openChat(27)
  await pages.push('pages/module_my/about')
  expect(await opening).toBe(false)
  answer({ data: { url: '/chat/15/27/903' } })
  answers['im/Mark/verify'] = { data: { url: '/chat/15/28/904' } }
  expect(await openChat(28)).toBe(true)
  expect(pages.stack.map(({ query }) => query.param)).toEqual([undefined, undefined, '/chat/15/28/904'])
})

const user = { identity_id: 0 }
const listener = { identity_id: 1, teacher_type: 3 }
const supervisor = { identity_id: 1, teacher_type: 4 }

test.each([
  [user, { isMinuteCall: true }, 2],
  [user, { isMinuteCall: false }, 1],
  [listener, { isMinuteCall: true, identity: 3 }, 1],
  [listener, { isMinuteCall: true, identity: 4 }, 2],
  [supervisor, { isMinuteCall: true, identity: 4 }, 1],
])('%o opens the card %o at layer %i', (viewer, card, layer) => {
  expect(layerOf(card, viewer)).toBe(layer)
})
