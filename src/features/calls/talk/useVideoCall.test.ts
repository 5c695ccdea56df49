import { expect, test } from 'vitest'
import { settled, told } from '@/common/testing'
import { neteaseVideo } from '@/features/calls/lines/netease'
import { openCallWith } from '@/features/calls/testing'
import { setNetwork } from '@/platform/device/network'
import { useVideoCall } from './useVideoCall'

const own = document.createElement('i')
const other = document.createElement('b')

const open = (options?: Parameters<typeof openCallWith>[3]) =>
  openCallWith(
    'pages/module_utterance/videoCall',
    neteaseVideo,
    () => useVideoCall(neteaseVideo, { own: () => own, other: () => other }),
    { answers: { 'user/User/getV3UserInfo': { data: { user: { id: 15, headimg: '/me.png' } } } }, ...options },
  )

test('one sees oneself at once, the other one as they come, and swaps while both can be seen', async () => {
  const { call, engine, side, asked } = await open({ record: { order_duration: 3600 } })
  expect([engine.draw.mock.calls, call.isOn.camera]).toEqual([[[own]], true])
  expect([call.face.value?.id, engine.join.mock.calls]).toEqual([27, []])

  await call.toggleCamera()
  expect(told()).toBe('加入房间成功才能关闭摄像头')
  await settled(1000)
  expect(asked('rtc/CallLog/operate')).toMatchObject([{ op_type: 3 }])
  side.tell.personCame('27')
  expect(engine.draw).toHaveBeenLastCalledWith(other, '27')
  call.swap()
  expect(call.isOwnSmall.value).toBe(false)

  side.tell.picture('27', true)
  call.swap()
  expect([call.isOwnSmall.value, call.face.value]).toEqual([true, undefined])
  side.tell.picture('27', false)
  expect([call.isOwnSmall.value, call.face.value]).toEqual([false, undefined])

  await call.toggleCamera()
  expect([told(), asked('rtc/CallLog/operate').at(-1).op_type]).toEqual(['关闭摄像头', 5])
  expect(call.face.value?.headimg).toBe('/me.png')
  await call.flipCamera()
  expect(engine.setFrontCamera).not.toHaveBeenCalled()
  await settled(2500)
  expect(call.time.value).toBe('59:59')

  setNetwork('none')
  engine.setLoudspeaker.mockClear()
  await call.toggleLoudspeaker()
  expect([told(), engine.setLoudspeaker.mock.calls]).toEqual(['当前无网络！网络恢复后才可操作！', []])
})

test('who is called may switch the camera before they answer; who hangs up before the join tells the service', async () => {
  const callee = await open({ isCallee: true })
  await callee.call.toggleCamera()
  expect([told(), callee.asked('rtc/CallLog/operate').at(-1).op_type]).toEqual(['关闭摄像头', 5])
  callee.call.rejectCall({ text: '已拒绝，通话结束' })
  await settled()
  expect(callee.engine.destroy).toHaveBeenCalled()

  const { call, engine, asked } = await open()
  call.hangUp()
  await settled(2000)
  expect([asked('rtc/CallLog/end').length, engine.join.mock.calls]).toEqual([1, []])
})
