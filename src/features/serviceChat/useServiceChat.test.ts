import { expect, test, vi } from 'vitest'
import { $store } from '@/common/store'
import { ann, fakeService, openPageWith, settled, signIn } from '@/common/testing'
import { useServiceChat } from './useServiceChat'

const SAVE = 'im/Chat/create'
const UPLOAD = 'system/Upload/FormUpload'
const service = { id: 22, nickname: '客服小薇', headimg: '/22.png' }
const asked = { mid: 1, from: 22, to: 15, type: 1, sub_type: 'message', content: '您好', urlcode: '您好', timestamp: 1 }

async function openChat(layer: number, identity_id = 0) {
  signIn()
  vi.spyOn($store, 'send').mockImplementation(() => {})
  const made = fakeService({
    'im/Mark/getV2FriendData': { data: { ...service, identity_id, my_info: ann } },
    'im/Chat/getPageListV2': { data: { list: [asked] } },
    [UPLOAD]: { data: { url: 'uploads/audio/a.mp3', is_violation: 1 } },
    [SAVE]: ({ fields }) => ({ data: { onId: 2, row: { conten: fields.conten } } }),
  })
  const query = { param: '/chat/15/22/908', layer }
  const use = () => useServiceChat({ toBottom() {}, isAtEnd: () => true })
  const chat = await openPageWith('pages/module_utterance/chat_kefu', use, { query })
  await settled()
  return { chat, ...made }
}

test('the customer service gets words and sounds in its own way, and is reported by nobody', async () => {
  const { chat, asked, sent } = await openChat(1)
  expect([chat.state, chat.callBox.isOpen]).toEqual(['ready', false])
  chat.actions.openMenu(chat.list.entries[0], new DOMRect())
  expect(chat.actions.menuEntries.map(({ name }) => name)).toEqual(['复制', '引用'])

  await chat.composer.sendVoice({ file: new File(['sound'], 'a.mp3'), duration: 2400 })
  expect(sent.find(({ path }) => path === UPLOAD)?.fields).toMatchObject({ type: 'audio', directory: 'audio' })
  const [saved] = asked(SAVE)
  expect(saved).toMatchObject({ tid: 15, fid: 22, mark_id: '908', type: 3, voice_time: 2400 })
  expect(Object.keys(saved).filter((name) => name.startsWith('is_'))).toEqual([])
})

test('whoever comes to call finds the call box open', async () => {
  const { chat } = await openChat(2)
  expect(chat.callBox.isOpen).toBe(true)
})

test.each([
  [1, 1],
  [2, 0],
])('a call to the service is sold only by a listener who answers for it: %i', async (identity_id, prices) => {
  const { asked } = await openChat(1, identity_id)
  expect(asked('teacher/Goods/getMinuteData')).toHaveLength(prices)
})
