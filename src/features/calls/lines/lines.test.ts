import { expect, test } from 'vitest'
import { confirm, settled, told } from '@/common/testing'
import { $user } from '@/common/user'
import { openCall } from '@/features/calls/testing'
import { dialog } from '@/platform/messages'
import { qiniuVoice } from './qiniu'
import { tencentVoice } from './tencent'

const question = () => (dialog.value?.kind === 'modal' ? dialog.value.content : undefined)

const ROOM = 'rtc/QiniuRtc/getRoom'
const open = (options?: Parameters<typeof openCall>[2]) =>
  openCall('pages/module_utterance/roomQn', qiniuVoice, options)

async function talk(options?: Parameters<typeof openCall>[2]) {
  const opened = await open(options)
  if (options?.isCallee) opened.call.answerCall()
  await settled(0)
  opened.side.tell.personCame('27')
  await settled(0)
  return opened
}

test('through Qiniu one joins at once, and says good-bye before one leaves', async () => {
  const { call, engine, asked } = await talk()
  expect(engine.join).toHaveBeenCalledOnce()
  call.toggleMicrophone()
  expect([told(), asked('rtc/QiniuRtc/operate')]).toEqual(['通话正常接通才能关闭麦克风', []])
  expect(engine.setLoudspeaker.mock.calls).toEqual([[false]])

  call.hangUp()
  await settled()
  expect(engine.sendMessage).toHaveBeenCalledWith('123456', '27')
  expect(engine.sendMessage).toHaveBeenCalledBefore(engine.destroy)
  expect([question(), asked('rtc/QiniuRtc/end').length]).toEqual(['已挂断，通话结束', 1])
  confirm()
})

test('a caller through Qiniu hears it ring while the engine still starts', async () => {
  const { call } = await open({ isReady: new Promise(() => {}) })
  await settled(0)
  expect($user.audioRoomElglobal?.src).toContain('network_call_ring')
  call.hangUp()
  expect($user.audioRoomElglobal).toBeNull()
})

test.each([
  ['with the last word', ['clsj-12', '123456'], { stats: 1, total: 2 }, '对方已挂断，通话结束', undefined],
  ['without a word, and stays away', ['clsj-12'], { stats: 1, total: 1 }, undefined, '已挂断，通话结束'],
  ['without a word, and comes back', [], { stats: 1, total: 2 }, undefined, undefined],
])('the other one goes %s', async (_, words, room, atOnce, later) => {
  const { side, asked } = await talk({ answers: { [ROOM]: { data: room } } })
  for (const word of words) side.tell.message(word, '27')
  side.tell.personWent('27', 'left')
  await settled(10)
  expect([question(), asked(ROOM)]).toEqual([atOnce, []])
  await settled(5000)
  expect(question()).toBe(atOnce ?? later)
})

test('who is alone in the room asks until there is an answer', async () => {
  const { side, answers } = await talk({ answers: { [ROOM]: new Response('', { status: 502 }) } })
  side.tell.personWent('27', 'lost')
  await settled(7000)
  expect(question()).toBeUndefined()
  answers[ROOM] = { code: 0, msg: '通话不存在或已结束' }
  await settled(4000)
  expect(question()).toBe('已挂断，通话结束')
})

test('the sound of a call goes only where the service wants it, from the phone of the caller, until the call ends', async () => {
  const silent = [await talk(), await talk({ isCallee: true, record: { url: 'rtmp://relay/1' } })]
  for (const { engine } of silent) expect(engine.startRelay).not.toHaveBeenCalled()

  $user.debug = true
  const { engine, side, asked } = await talk({ record: { url: 'rtmp://relay/1', myUid: 915 } })
  expect(engine.startRelay).toHaveBeenCalledWith(expect.objectContaining({ id: 'QN15', address: 'rtmp://relay/1' }))
  expect(engine.changeRelay).toHaveBeenCalledWith('QN15', ['915', '27'])
  side.tell.personCame('27')
  await settled(0)
  expect(engine.startRelay).toHaveBeenCalledOnce()
  side.tell.relay('QN15', 'failed')
  side.tell.personCame('27')
  await settled(0)
  expect(engine.startRelay).toHaveBeenCalledTimes(2)

  side.tell.message('123456', '27')
  side.tell.personWent('27', 'left')
  await settled(10)
  expect(engine.stopRelay).toHaveBeenCalledBefore(engine.destroy)
  const logs = JSON.stringify(asked('system/FrontLog/create'))
  expect(logs).toContain('QN15')
  expect(logs).not.toMatch(/rtmp|secret/)
})

test('through Tencent the loudspeaker is on once one has joined, and the service hears of it', async () => {
  const { engine, asked } = await openCall('pages/module_utterance/roomTx', tencentVoice)
  await settled(1000)
  expect(engine.setLoudspeaker).toHaveBeenCalledWith(true)
  expect(asked('rtc/Tencent/operate')).toMatchObject([{ channel_name: 'r1', op_type: 4 }])
})
