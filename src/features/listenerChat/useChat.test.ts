import { beforeEach, expect, test, vi } from 'vitest'
import { $store } from '@/common/store'
import { ann, fakeService, lea, openPageWith, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { openDraft } from '@/features/chat/draft'
import { introduce } from '@/features/chat/introduction'
import type { SavedMessage } from '@/features/chat/message'
import { comeBack } from '@/features/payment/lateResults'
import { events } from '@/platform/events'
import { dialog, dismissDialog } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { useChat } from './useChat'

const ME = { ...ann, nickname: '晚风', headimg: '/15.png' }
const PARTNER = { id: 27, nickname: '林知夏', headimg: '/27.png', identity_id: 1 }
const PATH = '/chat/15/27/903'
const SAVE = 'im/Chat/create'
const LIST = 'im/Chat/getPageListV2'

let service: ReturnType<typeof fakeService>
/** What the service has kept of the conversation. */
let saved: SavedMessage[]

function keep(from: number, content: string, more: Partial<SavedMessage> = {}) {
  const message: SavedMessage = {
    mid: saved.length + 1,
    from,
    to: from === 15 ? 27 : 15,
    type: 1,
    sub_type: 'message',
    content,
    urlcode: content,
    timestamp: Math.floor(Date.now() / 1000),
    is_read: 0,
    withdrawal_status: 0,
    ...more,
  }
  saved.push(message)
  return message
}

beforeEach(() => {
  saved = []
  service = fakeService({
    'im/Mark/getV2FriendData': () => ({ data: { ...PARTNER, my_info: ME } }),
    [LIST]: () => ({ data: saved.length ? { list: saved.slice(-20) } : {} }),
    [SAVE]: ({ fields }) => {
      const { mid, content } = keep(15, fields.conten, { type: fields.type })
      return { data: { onId: mid, row: { mark_id: 903, conten: content } } }
    },
  })
  vi.spyOn($store, 'send').mockImplementation(() => {})
  signIn(ME)
  // A conversation keeps its draft for as long as anything holds it.
  openDraft('903').text = ''
})

async function openChat(layer = 1) {
  const toBottom = vi.fn()
  const query = { param: PATH, layer }
  const chat = await openPageWith('pages/module_utterance/chat', () => useChat({ toBottom }), { query })
  await settled()
  return { chat, toBottom, shown: () => chat.list.entries.map(({ content }) => content) }
}

async function send(chat: ReturnType<typeof useChat>, text: string) {
  chat.composer.draftText = text
  const sending = chat.composer.sendText()
  await Promise.resolve()
  return sending
}

test('a text stands in the list at once, is saved with where the person came from, and told to the partner', async () => {
  const { chat, shown } = await openChat(4)
  storage.set('helpPage_id', 27)
  const sending = send(chat, ' 晚安🌙 ')
  expect([shown(), chat.composer.draftText]).toEqual([['晚安&#127769;'], ''])
  await sending

  expect(service.asked(SAVE)).toMatchObject([
    { tid: 15, fid: 27, mark_id: '903', conten: '晚安&#127769;', type: 1, is_help_page: 1, is_visitor_page: 0 },
  ])
  expect($store.send).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ type: 'text', text: '晚安&#127769;', tid: 15, fid: 27, push_mid: 1 }),
  )
  expect(chat.list.entries).toMatchObject([{ mid: 1, isPending: false }])
  expect([storage.get('helpPage_send'), storage.get('chatInput903')]).toEqual([1, undefined])
})

test.each([
  ['the network fails', new Response('', { status: 502 }), '发送失败，请检查网络'],
  ['the service refuses', { code: 0, msg: '内容含有敏感信息' }, '内容含有敏感信息'],
  ['the service refuses in its own way', { code: 402, msg: '条数已用完' }, '条数已用完'],
])('a text comes back, before what was typed since, when %s', async (_, answer, reason) => {
  const { chat, shown } = await openChat()
  storage.set('helpPage_id', 27)
  service.answers[SAVE] = answer
  const sending = send(chat, '我今天')
  chat.composer.draftText = '很累'
  await sending

  expect([shown(), chat.composer.draftText, told()]).toEqual([[], '我今天\n很累', reason])
  expect([storage.get('chatInput903'), storage.get('helpPage_send')]).toEqual(['我今天\n很累', undefined])
  expect($store.send).not.toHaveBeenCalled()
})

test.each([
  ['person', 0],
  ['listener', 1],
])(
  'a %s can send texts that a dead network gave back, though they are too long for one message',
  async (_, identity_id) => {
    service.answers['im/Mark/getV2FriendData'] = { data: { ...PARTNER, my_info: { ...ME, identity_id } } }
    const { chat, shown } = await openChat()
    const answer = service.answers[SAVE]
    service.answers[SAVE] = new Response('', { status: 502 })
    const texts = ['一', '二', '三'].map((word) => word.repeat(80))
    await Promise.all(texts.map((text) => send(chat, text)))
    expect(chat.composer.draftText).toBe(texts.join('\n'))

    service.answers[SAVE] = answer
    await chat.composer.sendText()
    expect([shown(), chat.composer.draftText]).toEqual([[`${texts[0]}\n${texts[1]}`, texts[2]], ''])
  },
)

test('a phrase that a listener has written for others goes out as the service keeps it', async () => {
  const phrase = { content: '睡不着&#127769;' }
  service.answers['im/ImGuidelanguage/index'] = { data: [phrase] }
  const { chat } = await openChat()
  await chat.composer.sendPhrase(chat.room.phrases[0])
  expect(service.asked(SAVE)).toMatchObject([{ conten: phrase.content }])
})

test('nobody sends a longer text than the input takes', async () => {
  const { chat } = await openChat()
  await send(chat, '长'.repeat(201))
  expect([told(), chat.composer.draftText.length]).toEqual(['超出最大字数200限制', 201])
})

test.each([
  ['got lost', new Response('', { status: 502 })],
  ['does not name it', { data: null }],
])('a text whose reply %s stands in the list, and the partner hears of it', async (_, reply) => {
  const { chat, shown } = await openChat()
  service.answers[SAVE] = ({ fields }) => {
    keep(15, fields.conten)
    return reply
  }
  await send(chat, '我在')
  expect([shown(), chat.composer.draftText]).toEqual([['我在'], ''])
  expect($store.send).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ text: '我在', push_mid: 1 }))
})

test.each([0, 1])(
  'a text that came back although it had been saved is not said twice, with %i messages before',
  async (before) => {
    if (before) keep(27, '在呢')
    const { chat, shown } = await openChat()
    const { [LIST]: list, [SAVE]: save } = service.answers
    service.answers[SAVE] = ({ fields }) => {
      keep(15, fields.conten)
      return new Response('', { status: 502 })
    }
    service.answers[LIST] = new Response('', { status: 502 })
    await send(chat, '我在')
    expect(chat.composer.draftText).toBe('我在')

    Object.assign(service.answers, { [LIST]: list, [SAVE]: save })
    await Promise.all([chat.composer.sendText(), chat.composer.sendText()])
    expect([shown().at(-1), chat.composer.draftText, service.asked(SAVE).length]).toEqual(['我在', '', 1])
  },
)

test('what stands around the messages comes by itself once the network carries it', async () => {
  vi.useFakeTimers()
  const RECORD = 'im/Mark/getMarkData'
  service.answers[RECORD] = new Response('', { status: 502 })
  const { chat } = await openChat()
  expect(chat.state).toBe('ready')
  service.answers[RECORD] = { data: { status_v2: 1 } }
  const before = service.asked(LIST).length
  await settled(2500)
  expect([chat.room.partnerStatus, service.asked(LIST).length]).toEqual(['可接单', before])
})

test('the partner hears of a message that was saved without a connection as soon as there is one', async () => {
  const { chat } = await openChat()
  await send(chat, '我还在')
  const told = () => vi.mocked($store.send).mock.calls.filter(([frame]) => 'text' in frame && frame.text === '我还在')
  expect(told()).toHaveLength(1)
  for (const connection of ['the next', 'one more']) {
    $store.client_id = connection
    await settled()
  }
  expect(told()).toHaveLength(2)
})

test.each([
  ['the network swallows', new Response('', { status: 502 }), '网络好像不太稳定'],
  ['the service refuses', { code: 0, msg: '条数已用完' }, '条数已用完'],
])('a voice note that %s is offered again', async (_, answer, reason) => {
  const { chat } = await openChat()
  const upload = 'system/Upload/FormUpload'
  service.answers[upload] = answer
  const sending = chat.composer.sendVoice({ file: new File(['sound'], 'a.mp3'), duration: 2400 })
  await vi.waitFor(() => expect(dialog.value).toMatchObject({ kind: 'modal', content: `${reason}\n要再发一次吗？` }))
  expect(chat.list.entries).toEqual([])

  service.answers[upload] = { data: { url: 'uploads/im/a.mp3' } }
  dialog.value?.answer(true as never)
  await sending
  expect(service.asked(SAVE)).toMatchObject([{ type: 3, conten: 'uploads/im/a.mp3', voice_time: 2400 }])
  expect(chat.list.entries).toMatchObject([{ mid: 1, duration: 2400, isPending: false }])
  expect($store.send).toHaveBeenCalledWith(expect.objectContaining({ type: 'voice', voice_time: 2400, push_mid: 1 }))
})

test('what is still being uploaded when its person signs out is said by nobody else', async () => {
  const { chat } = await openChat()
  service.answers['system/Upload/FormUpload'] = () => {
    chat.room.userinfo = { ...PARTNER }
    return { data: { url: 'uploads/im/a.mp3' } }
  }
  await chat.composer.sendVoice({ file: new File(['sound'], 'a.mp3'), duration: 2400 })
  expect([service.asked(SAVE), dialog.value]).toEqual([[], undefined])
})

test('a quoted text names its quote, and so does the next plain one', async () => {
  const quoted = keep(27, '我在听')
  const { chat } = await openChat()
  chat.actions.openMenu(chat.list.entries[0], new DOMRect())
  expect(chat.actions.menuEntries.map(({ name }) => name)).toEqual(['复制', '引用', '举报'])
  chat.composer.isVoice = true
  chat.actions.menuEntries[1].run()
  await send(chat, '谢谢')
  expect([chat.list.entries[1].quote_content?.content, chat.composer.isQuoting]).toEqual(['我在听', false])
  expect(chat.composer.isVoice).toBe(false)
  await send(chat, '真的')
  expect(service.asked(SAVE)).toMatchObject([
    { type: 12, quote_id: quoted.mid },
    { type: 1, quote_id: quoted.mid },
  ])
})

test('what its author takes back loses its menu and is quoted by nobody', async () => {
  const quoted = keep(27, '我在听')
  const { chat } = await openChat()
  const [entry] = chat.list.entries
  chat.actions.openMenu(entry, new DOMRect())
  chat.actions.menuEntries[1].run()
  chat.actions.openMenu(entry, new DOMRect())
  Object.assign(quoted, { withdrawal_status: 1, content: '', urlcode: '' })
  await chat.readChanges()
  expect([chat.composer.quotedMessage, chat.actions.isMenuOpen]).toEqual([undefined, false])
  await send(chat, '谢谢')
  expect(service.asked(SAVE)).toMatchObject([{ type: 1 }])
})

test('an own text can be recalled for two minutes, and edited again as it was typed', async () => {
  const { chat } = await openChat()
  await send(chat, '1 < 2 &#128564;')
  const [message] = chat.list.entries
  chat.actions.openMenu(message, new DOMRect())
  service.answers['im/Chat/withdraw'] = { code: 0, msg: '不能撤回' }
  await chat.actions.menuEntries[1].run()
  expect([message.withdrawal_status, chat.actions.isMenuOpen]).toEqual([0, true])

  service.answers['im/Chat/withdraw'] = {}
  await chat.actions.menuEntries[1].run()
  expect([message.withdrawal_status, chat.actions.isMenuOpen]).toEqual([1, false])

  chat.composer.draftText = '还有'
  chat.actions.editAgain(message)
  expect(chat.composer.draftText).toBe('1 < 2 😴\n还有')
})

test('a text whose recall got no answer stands there as recalled', async () => {
  const { chat } = await openChat()
  await send(chat, '别看')
  const [message] = chat.list.entries
  chat.actions.openMenu(message, new DOMRect())
  service.answers['im/Chat/withdraw'] = () => {
    saved[0].withdrawal_status = 1
    return new Response('', { status: 502 })
  }
  await chat.actions.menuEntries[1].run()
  expect([message.withdrawal_status, chat.actions.isMenuOpen]).toEqual([1, false])
})

test("the partner's frames arrive once, a third person's never", async () => {
  const { shown, toBottom } = await openChat()
  toBottom.mockClear()
  const { mid, content } = keep(27, '在呢')
  const frame = { type: 'text', msg: content, tid: 27, fid: 15, push_mid: Number(mid) } as const
  events.emit('UserChat', frame)
  events.emit('UserChat', frame)
  events.emit('UserChat', { ...frame, tid: 28, push_mid: 99 })
  events.emit('UserChat', { type: 'refresh', typed: 2, msg: '/a.png', tid: 15, fid: 28, push_mid: 100 })
  expect(shown()).toEqual(['在呢'])
  expect(toBottom.mock.calls).toEqual([['near']])
  await settled()
  expect(shown()).toEqual(['在呢'])
})

test('whoever has left and come again finds a text among the messages, and not in the input when its reply gets lost', async () => {
  const { chat } = await openChat()
  let lose = () => {}
  service.answers[SAVE] = ({ fields }) => {
    keep(15, fields.conten)
    return new Promise((answer) => (lose = () => answer(new Response('', { status: 502 }))))
  }
  const sending = send(chat, '我在')
  await settled()
  const { chat: again, shown } = await openChat()
  service.answers[LIST] = new Response('', { status: 502 })
  lose()
  await sending
  await settled()
  expect([shown(), again.composer.draftText]).toEqual([['我在'], ''])
})

test('a text that is saved only after its author has left and come back stands in the chat', async () => {
  const { chat } = await openChat()
  let save = () => {}
  service.answers[SAVE] = ({ fields }) =>
    new Promise((answer) => (save = () => answer({ data: { onId: keep(15, fields.conten).mid } })))
  const sending = send(chat, '我在')
  await settled()
  const { shown } = await openChat()
  save()
  await sending
  await settled()
  expect(shown()).toEqual(['我在'])
})

test('a text whose author has gone before telling of it is read all the same', async () => {
  const { shown, toBottom } = await openChat()
  toBottom.mockClear()
  service.sent.length = 0
  keep(27, '我先睡了')
  events.emit('UserChat', { type: 'message', tid: 28, fid: 15 })
  events.emit('UserChat', { type: 'message', tid: 27, fid: 15 })
  events.emit('UserChat', { type: 'message' })
  await vi.waitFor(() => expect(shown()).toEqual(['我先睡了']))
  expect(toBottom.mock.calls).toEqual([['near']])
  expect(service.asked(LIST)).toHaveLength(1)
})

test('what came in while the chat was covered or its connection was down is there afterwards', async () => {
  const { shown } = await openChat()
  await pages.push('pages/module_my/invite')
  keep(27, '你先忙')
  events.emit('UserChat', { type: 'text', msg: '你先忙', tid: 27, fid: 15, push_mid: 1 })
  await settled()
  expect(shown()).toEqual([])

  await pages.back()
  await settled()
  expect([shown(), $user.CurrentToUser.userid]).toEqual([['你先忙'], 27])

  keep(27, '回来了吗')
  $store.client_id = 'another connection'
  await settled()
  expect(shown()).toEqual(['你先忙', '回来了吗'])
})

test('what came in while the chat was covered is there also when much around it is still on its way', async () => {
  service.answers['im/Mark/init'] = () => new Promise(() => {})
  const { shown } = await openChat()
  await pages.push('pages/module_my/invite')
  keep(27, '你先忙')
  await pages.back()
  await settled()
  expect(shown()).toEqual(['你先忙'])
})

test('a chat whose messages did not come says so, and gets them at the next try', async () => {
  keep(27, '我一直在')
  const answer = service.answers[LIST]
  service.answers[LIST] = new Response('', { status: 502 })
  const { chat, shown } = await openChat()
  expect(chat.state).toBe('failed')
  service.answers[LIST] = answer
  await chat.begin()
  expect([chat.state, shown()]).toEqual(['ready', ['我一直在']])
})

test('the first words can be written where the service refuses a list with nothing in it', async () => {
  service.answers[LIST] = { code: 0, msg: '暂无数据' }
  const { chat } = await openChat()
  expect(chat.state).toBe('ready')
})

test.each([
  ['after the messages have come', LIST, 60],
  ['before the partner has come', 'im/Mark/getV2FriendData', 0],
])('whose session ends while a chat opens finds it whole, also when they are back %s', async (_, path, ms) => {
  keep(27, '我在')
  const answer = service.answers[path] as () => object
  service.answers[path] = () => new Promise((done) => setTimeout(() => done(answer()), 50))
  const { chat, shown } = await openChat()
  $user.setUserInfoStorage(false, 'expired')
  await pages.push('pages/login/login')
  await settled(ms)
  signIn(ME, 'next')
  await pages.back()
  await settled(150)
  expect([chat.state, shown()]).toEqual(['ready', ['我在']])
})

test('who closes the log-in page still signed out is not led back to it', async () => {
  $user.token = ''
  await openChat()
  expect(pages.top?.path).toBe('pages/login/login')
  await pages.back()
  await vi.waitFor(() => expect(pages.top?.path).toBe('pages/home/home'))
})

test('a payment comes back to its own chat only; a log-out leaves no word on the screen', async () => {
  keep(27, '只给你看')
  const { chat, shown } = await openChat()
  service.sent.length = 0
  events.emit('initChatPay', '/chat/15/28/904/1/2')
  expect(service.sent).toEqual([])
  events.emit('initChatPay', encodeURIComponent(`${PATH}/1/2`))
  expect(service.asked(LIST)).toHaveLength(1)
  await settled()

  chat.composer.draftText = '没写完的话'
  storage.remove('chatInput903')
  $user.setUserInfoStorage(false)
  // A call that has been ended by it tells the chat a moment later.
  events.emit('initChat', { msg: '聊天内容更新' })
  await settled()
  expect([shown(), chat.composer.draftText, chat.state]).toEqual([[], '', 'loading'])
})

test('a service whose payment arrives late runs at once in the open chat', async () => {
  const { chat } = await openChat()
  service.answers['order/Order/getMarkOrder'] = { data: { call: { call_status: 1 } } }
  events.emit('UserChat', { type: 'pay', msg: 'ok' })
  await vi.waitFor(() => expect(chat.room.userCall?.call_status).toBe(true))
})

test.each([
  ['a payment is told', () => events.emit('UserChat', { type: 'pay', msg: 'ok' })],
  ['a call has ended', () => events.emit('initChat', { msg: '聊天内容更新' })],
])('what runs in an open chat stands there, also when the first answer after %s gets lost', async (_, tell) => {
  const { chat } = await openChat()
  vi.useFakeTimers()
  const ORDERS = 'order/Order/getMarkOrder'
  const lost = () => new Response('', { status: 502 })
  // Something else was asked for before, and gets lost after it.
  const PRICE = 'teacher/Goods/getMinuteData'
  service.answers[PRICE] = () => new Promise((done) => setTimeout(() => done(lost()), 1000))
  chat.refreshOnTop()
  await settled()
  service.answers[PRICE] = {}
  service.answers[ORDERS] = () => {
    service.answers[ORDERS] = { data: { text_order: { msg: '600' } } }
    return lost()
  }
  tell()
  await settled(4000)
  expect(chat.room.textOrder.endsAt).toBe('600')
})

test('whoever left before their payment arrived reads in the chat that it has, once, and not at the next purchase', async () => {
  const left = { payTWtype: 2, request: '{}', method: 'wechat_app', since: Date.now() } as const
  storage.set('openPayments', {
    here: { ...left, order_sn: 'P1', chat: `${PATH}/1/2` },
    unpaid: { ...left, order_sn: 'P2', chat: `${PATH}/1/2` },
    elsewhere: { ...left, order_sn: 'P1b', chat: '/chat/15/28/904/1/2' },
  })
  service.answers['order/Orders/getDetails'] = ({ fields }) => ({
    data: { order_data: { order: { pay_status: fields.order_id === 'P2' ? 2 : 1 } } },
  })
  const { chat } = await openChat()
  expect(Object.keys(storage.get('openPayments') ?? {})).toEqual(['unpaid', 'elsewhere'])
  expect(dialog.value).toMatchObject({ title: '支付成功' })
  dismissDialog()
  chat.refreshOnTop()
  await settled()
  expect(dialog.value).toBeUndefined()
})

test('whoever comes back from a provider into the chat is told once that they have paid', async () => {
  const left = { order_sn: 'P1', payTWtype: 2, request: '{}', method: 'wx', since: Date.now() } as const
  storage.setTogether({ window_paying: 'P1', openPayments: { here: { ...left, chat: `${PATH}/1/2` } } })
  const status = (pay_status: number) => ({ data: { order_data: { order: { pay_status } } } })
  service.answers['order/Orders/getDetails'] = status(2)
  comeBack()
  await settled()
  service.answers['order/Orders/getDetails'] = status(1)
  await openChat()
  await vi.waitFor(() => expect(told()).toBe('支付成功!'))
  expect(dialog.value).toBeUndefined()
})

test('a chat begins with what the tapped row knew of its partner, and with nothing that it knew of others', async () => {
  for (const [id, name] of [
    [27, '小林老师'],
    [28, ''],
  ] as const) {
    introduce(id, '小林老师', '/27.png')
    const query = { param: PATH }
    const chat = await openPageWith('pages/module_utterance/chat', () => useChat({ toBottom() {} }), { query })
    expect(chat.room.to_userinfo.nickname).toBe(name)
    await settled()
    expect(chat.room.to_userinfo.nickname).toBe('林知夏')
  }
})

test('a listener offers a service as a card, once within ten seconds; one that was not saved leaves the list', async () => {
  signIn(lea)
  service.answers['im/Mark/getV2FriendData'] = { data: { ...ME, my_info: lea } }
  service.answers['teacher/Goods/getServiceListV5'] = ({ fields }) => ({
    data: fields.is_push_order && [
      {
        name: '通话',
        single: [{ id: 2, type: 2, name: '语音通话', name_des: '30分钟', minutes: 30, is_select: 1 }],
        multiple: [{ id: 5, type: 4, name: '套餐', day: 30, pc_num: 3, is_define: 1 }],
      },
    ],
  })
  service.answers['order/Order/getOrderConfirm'] = { data: { pay_price: 60 } }
  const { chat } = await openChat()
  const { picker, offerOrder } = chat.sales
  const offer = async (place = 0) => {
    offerOrder()
    await settled()
    const { single = [], multiple = [] } = picker.category ?? {}
    await picker.choose([...single, ...multiple][place])
    await picker.confirm()
    await settled()
  }
  const answer = service.answers[SAVE]
  service.answers[SAVE] = new Response('', { status: 502 })
  await offer()
  expect([chat.list.entries, told()]).toEqual([[], '发送失败，请检查网络'])

  service.answers[SAVE] = answer
  await offer()
  await offer()
  expect([chat.list.entries.length, told()]).toEqual([1, '请勿频繁发送相同内容'])
  await offer(1)
  const call = { id: 2, service_id: 2, type: 0, cate: 2, money: 60, title: '语音通话30分钟', time: 30, goods_id: 0 }
  const units = { id: 5, cate: 4, title: '套餐', day: 30, time: 30, pc_num: 3, goods_id: 5 }
  expect(chat.list.entries.map(({ _order }) => _order)).toMatchObject([call, units])
  expect($store.send).toHaveBeenLastCalledWith(expect.objectContaining({ type: 'order', push_mid: 2 }))
})

test.each([
  ['who is choosing is asked to stay, and leaves at the second back', ME, PATH, 1],
  ['a listener leaves at once', lea, PATH, 0],
  ['so is who has bought something before', ME, `${PATH}/1/2`, 1],
])('%s', async (_, me, param, questions) => {
  signIn(me)
  service.answers['im/Mark/getV2FriendData'] = { data: { ...PARTNER, my_info: me } }
  const query = { param, servicestype: '3' }
  const chat = await openPageWith('pages/module_utterance/chat', () => useChat({ toBottom() {} }), { query })
  await settled()
  expect(chat.sales.picker.isOpen).toBe(true)
  for (let asked = 0; asked < questions; asked++) {
    history.back()
    await vi.waitFor(() => expect(chat.sales.picker.isAskedToStay).toBe(true))
  }
  history.back()
  await vi.waitFor(() => expect(pages.top?.path).toBe('pages/home/home'))
})

test.each([
  ['leaves after a matched call is led to their messages', () => history.back(), 'pages/recommended/recommended'],
  ['goes home is at home', () => pages.switchTab('pages/home/home'), 'pages/home/home'],
])('whoever talks with a listener proposed for their problem and %s', async (_, go, path) => {
  await openChat()
  await pages.replace('pages/module_home/matching/matchingSuccess')
  await pages.push('pages/module_utterance/chat', { param: PATH, recommended: 1 })
  storage.set('match_call_success', 1)
  go()
  await settled(50)
  expect(pages.top?.path).toBe(path)
})

test('the call box opens for whoever comes to call, until it is closed once', async () => {
  const { chat } = await openChat(2)
  expect(chat.callBox.isOpen).toBe(true)
  chat.callBox.close()
  await pages.push('pages/module_my/invite')
  await pages.back()
  await settled()
  expect(chat.callBox.isOpen).toBe(false)

  const order = { service_id: 2702, pages: '' }
  events.emit('checkOrder_order_type', { ...order, mark_id: 904 })
  expect(chat.callBox.isOpen).toBe(false)
  events.emit('checkOrder_order_type', { ...order, mark_id: 903 })
  expect(chat.callBox.isOpen).toBe(true)
})

test.each([
  ['a call', 1, true],
  ['a text', 2, false],
])('who comes back from paying for %s finds the call box accordingly', async (_, kind, isOpen) => {
  service.answers['order/Order/getMarkOrder'] = { data: { call: { call_status: 1 } } }
  const { chat } = await openChat()
  events.emit('initChatPay', `${PATH}/1/${kind}`)
  await settled()
  expect(chat.callBox.isOpen).toBe(isOpen)
})

test('a chat that is built only after the payment finds what was paid in it', async () => {
  service.answers['order/Order/getMarkOrder'] = { data: { call: { call_status: 1 } } }
  storage.set('pay_chat_success', `${PATH}/1/1`)
  const { chat } = await openChat()
  await settled()
  expect(chat.callBox.isOpen).toBe(true)
})

test('a conversation is reported with what was said in it; where there was only a call, the person is', async () => {
  const { chat } = await openChat()
  const reported = async () => {
    await chat.actions.report()
    const { scene_id } = pages.top?.query ?? {}
    await pages.back()
    return scene_id
  }
  expect(await reported()).toBe('8')
  await send(chat, '在吗')
  expect(await reported()).toBe('10')
})
