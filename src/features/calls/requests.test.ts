import { expect, test, vi } from 'vitest'
import { CallRoom } from '@/common/callRecords'
import { ann, ben, fakeService, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { storage } from '@/platform/storage'
import { currentCall, keepCall } from './records'
import { askCall, askQuietly, tellEnd } from './requests'

test('each step goes to the vendor of the call and says from which connection', async () => {
  signIn(ann)
  $user.client_id = 'c1'
  const { asked } = fakeService()
  await askCall('netease', 'operate', { channel_name: 'r1', op_type: 4 })
  await askCall('qiniu', 'create', { type: 0, mark_id: 3, order_id: 8 })
  await askCall('tencent', 'getStatus', undefined)
  await askQuietly('tencent', 'getStatus', undefined)

  const common = { client_id: 'c1', client_type: 3 }
  expect(asked('rtc/CallLog/operate')).toEqual([{ ...common, channel_name: 'r1', op_type: 4 }])
  expect(asked('rtc/QiniuRtc/create')).toEqual([{ ...common, type: 0, mark_id: 3, order_id: 8 }])
  expect(asked('rtc/Tencent/getStatus')).toEqual([{}, {}])
})

test('the end of a call is told until the service agrees, and nobody has to read about that', async () => {
  vi.useFakeTimers()
  signIn(ann)
  const END = 'rtc/Tencent/end'
  const { answers, asked } = fakeService({ [END]: new Response('', { status: 500 }) })
  tellEnd('tencent', 'end', { channel_name: 'r1', reason_type: 0 })
  await settled()
  answers[END] = { code: 406, msg: '系统繁忙' }
  await settled(1000)
  answers[END] = {}
  await settled(60_000)
  expect([asked(END).length, told()]).toEqual([3, undefined])
})

test('nobody hangs up in the name of whoever signs in next', async () => {
  vi.useFakeTimers()
  signIn(ann)
  const { asked } = fakeService({ 'rtc/Tencent/end': new Response('', { status: 500 }) })
  tellEnd('tencent', 'end', { channel_name: 'r1', reason_type: 0 })
  await settled()
  signIn(ben, 'next')
  await settled(60_000)
  expect(asked('rtc/Tencent/end')).toHaveLength(1)
})

test('the call of the moment is kept for its page, and nothing on the phone opens its room', async () => {
  fakeService({
    'rtc/CallLog/getCall': { data: { token: 'secret', channelName: 'r1', myUid: 7, callUser: { id: '27' } } },
  })
  const reply = await askCall('netease', 'getCall', {}, CallRoom)
  if (reply?.data) keepCall('netease', reply.data)
  expect(currentCall('netease')).toMatchObject({ token: 'secret', channelName: 'r1', userinfo: { id: 27 } })
  expect(storage.get('roomInfo')).toMatchObject({ channelName: 'r1', myUid: 7 })
  expect(JSON.stringify(storage.get('roomInfo'))).not.toContain('secret')
})
