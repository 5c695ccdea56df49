import { beforeEach, expect, test, vi } from 'vitest'
import { globalData } from '@/common/globalData'
import { fakeService, paths, settled, signIn } from '@/common/testing'
import * as sounds from '@/common/user/sounds'
import { app } from '@/platform/app'
import { dialog, dismissDialog, notice, showLoading, showModal } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { callEngines } from '@/platform/vendors/callEngines'
import { showWaitingCall } from './incoming'

const waiting = { token: 't', channelName: 'room', myUid: 27, type: 0, callUser: { id: 15, order_id: 'T1' } }
const areas = { netease: 'CallLog', qiniu: 'QiniuRtc', tencent: 'Tencent' }

beforeEach(() => {
  signIn()
  vi.spyOn(callEngines, 'isAvailable').mockResolvedValue(true)
  vi.spyOn(sounds, 'onPlay').mockImplementation(() => {})
})

const offer = (data: object) =>
  fakeService(Object.fromEntries(Object.values(areas).map((area) => [`rtc/${area}/getCall`, { data }])))

test.each([
  ['netease', 0, 'call?toAccid=27&isVideo=1&channelId=room&isMaster=2'],
  ['netease', 1, 'videoCall?toAccid=27&isVideo=2&channelId=room&isMaster=2'],
  ['tencent', 0, 'roomTx?toAccid=27&isVideo=1&channelId=room&isMaster=2'],
  ['qiniu', 0, 'roomQn?fid=15&startID=15&oid=T1&type=1&isMaster=2'],
] as const)('a %s call opens its page once, however often it is signalled', async (vendor, type, url) => {
  offer({ ...waiting, type })
  await Promise.all([showWaitingCall(vendor), showWaitingCall(vendor)])
  await showWaitingCall(vendor)
  expect(pages.stack.slice(1).map((page) => page.url)).toEqual([`/pages/module_utterance/${url}`])
  expect(sounds.onPlay).toHaveBeenCalledTimes(vendor === 'qiniu' ? 1 : 0)

  await pages.back()
  await showWaitingCall(vendor)
  expect(paths()).toHaveLength(1)
})

test('nothing opens over a NetEase call; afterwards all does', async () => {
  offer(waiting)
  await showWaitingCall('netease')
  expect(await pages.push('pages/module_my/about')).toBe(false)
  await pages.back()
  await settled()
  expect(await pages.push('pages/module_my/about')).toBe(true)
})

test('a question that was open waits until the call is over, and no overlay keeps anybody from answering', async () => {
  offer(waiting)
  showModal({ content: '删除?' })
  showLoading('上传中', { mask: true })
  await showWaitingCall('tencent')
  expect([dialog.value, notice.value]).toEqual([undefined, undefined])
  await pages.back()
  await settled()
  expect(dialog.value).toMatchObject({ content: '删除?' })
  dismissDialog()
})

test('a call that is over, or that this build cannot carry, shows nothing', async () => {
  offer({})
  await showWaitingCall('netease')
  const { sent } = offer(waiting)
  vi.mocked(callEngines.isAvailable).mockResolvedValue(false)
  await showWaitingCall('netease')
  expect([paths().length, sent]).toEqual([1, []])
})

test('in the background a Qiniu call rings, and its page opens once the person is back', async () => {
  offer(waiting)
  app.isForeground = false
  await showWaitingCall('qiniu')
  expect([paths().length, vi.mocked(sounds.onPlay).mock.calls.length, globalData.room_name_status]).toEqual([
    1,
    1,
    false,
  ])
  app.isForeground = true
  await showWaitingCall('qiniu')
  expect(paths().at(-1)).toBe('pages/module_utterance/roomQn')
})

test('in the background no phone rings on for a call whose end it has not heard', async () => {
  vi.useFakeTimers()
  const silence = vi.spyOn(sounds, 'stopPlay')
  offer(waiting)
  app.isForeground = false
  await showWaitingCall('qiniu')
  await settled(6000)
  expect(silence).not.toHaveBeenCalled()
  offer({})
  await settled(5000)
  expect(silence).toHaveBeenCalledOnce()
})
