import { beforeEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { confirm, fakeService, openPageWith, settled, signIn, told } from '@/common/testing'
import * as sounds from '@/common/user/sounds'
import { keepCall } from '@/features/calls/records'
import { app } from '@/platform/app'
import { permissions } from '@/platform/device/permissions'
import { dialog } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import type { CallVendor } from '@/platform/vendors/callEngines'
import AnswerSheet from './AnswerSheet.vue'
import VideoAnswerSheet from './VideoAnswerSheet.vue'

const tags = [{ topiclabel: '情感' }, { topiclabel: '' }, { topiclabel: '职场' }, { topiclabel: '家庭' }]
const caller = { id: 27, nickname: '知夏', headimg: '', identity_id: 1, label_list: tags, label: [], order_id: '' }
const call = { token: 't', channelName: 'room', myUid: 15, type: 0, callUser: caller, order_duration: 0, url: '' }

let heard: unknown[]
const hear = (name: string) => (detail?: unknown) => heard.push(detail ? [name, detail] : name)

beforeEach(() => {
  heard = []
  signIn()
  vi.spyOn(permissions, 'ask').mockResolvedValue('granted')
})

async function ring(vendor: CallVendor, isVideo = false) {
  keepCall(vendor, call)
  const events = { onAnswerCall: hear('answerCall'), onRejectCall: hear('rejectCall'), onRefused: hear('refused') }
  const camera = { isCameraOn: true, onAnswerVideoOpenCamera: hear('camera'), onAnswerVideoswitchCamera: hear('flip') }
  const draw = () => (isVideo ? h(VideoAnswerSheet, { ...events, ...camera }) : h(AnswerSheet, { vendor, ...events }))
  await openPageWith('pages/module_utterance/call', () => {}, { draw })
}

const buttons = () => [...document.querySelectorAll<HTMLElement>('.answer button')]
const names = () => buttons().map(({ textContent }) => textContent.trim())
async function tap(name: string) {
  buttons()[names().indexOf(name)].click()
  await settled()
}

test.each([
  ['netease', 'CallLog'],
  ['tencent', 'Tencent'],
  ['qiniu', 'QiniuRtc'],
] as const)(
  'a %s call is answered once the service knows, and refused at once; silence leaves it ringing',
  async (vendor, area) => {
    const silence = vi.spyOn(sounds, 'stopPlay')
    const { answers, asked } = fakeService({ [`rtc/${area}/answer`]: new Response('', { status: 502 }) })
    await ring(vendor)
    await tap('接听')
    expect([heard, told()]).toEqual([[], '网络没有响应，请检查后再试'])

    answers[`rtc/${area}/answer`] = { code: 0, msg: '通话已结束' }
    await tap('接听')
    expect([heard.splice(0), told()]).toEqual([['refused'], '通话已结束'])

    answers[`rtc/${area}/answer`] = { code: 406 }
    await tap('接听')
    expect(heard).toEqual(['answerCall'])
    expect(asked(`rtc/${area}/answer`)[2]).toMatchObject({ channel_name: 'room', reason_type: 0, client_type: 3 })

    answers[`rtc/${area}/reject`] = () => new Promise(() => {})
    await ring(vendor)
    await tap('拒绝')
    expect(heard[1]).toEqual(['rejectCall', { text: '已拒绝，通话结束' }])
    expect(asked(`rtc/${area}/reject`)).toMatchObject([{ channel_name: 'room', reason_type: 0 }])
    expect(silence).toHaveBeenCalledTimes(vendor === 'qiniu' ? 4 : 0)
  },
)

test('without a microphone one cannot answer, but refuse', async () => {
  const { sent } = fakeService()
  vi.mocked(permissions.ask).mockResolvedValue('blocked')
  await ring('netease')
  await tap('接听')
  expect([sent, dialog.value]).toMatchObject([[], { content: '请允许麦克风权限后使用网络通话!' }])
  confirm()
  await settled()
  await tap('拒绝')
  expect(heard).toHaveLength(1)
})

test.each([
  ['android', '语音聊天功能需要麦克风权限才能使用，请在授权对话框中允许麦克风权限'],
  ['web', '请允许麦克风权限后使用网络通话!'],
] as const)('on %s a question about the microphone ends with its call', async (platform, content) => {
  app.platform = platform
  fakeService()
  vi.mocked(permissions.ask).mockResolvedValue('blocked')
  await ring('netease')
  await tap('接听')
  expect(dialog.value).toMatchObject({ content })
  await pages.back()
  await settled()
  expect(dialog.value).toBeUndefined()
})

test('whoever is still asked for the microphone can refuse, and whoever is being connected', async () => {
  let arrive = (_: object) => {}
  const answering = new Promise<object>((done) => {
    arrive = done
  })
  const { asked } = fakeService({ 'rtc/CallLog/answer': () => answering })
  vi.mocked(permissions.ask).mockReturnValueOnce(new Promise(() => {}))
  for (const step of ['reject', 'end']) {
    await ring('netease')
    await tap('接听')
    await tap('拒绝')
    expect([heard.splice(0), asked(`rtc/CallLog/${step}`).length]).toEqual([
      [['rejectCall', { text: '已拒绝，通话结束' }]],
      1,
    ])
  }
  arrive({ code: 1 })
  await settled()
  expect(heard).toEqual([])
})

test('a listener who calls is shown with tags; by video one can first turn the camera off', async () => {
  await ring('netease')
  expect([...document.querySelectorAll('.tags span')].map(({ textContent }) => textContent)).toEqual(['情感', '职场'])

  await ring('netease', true)
  expect(names()).toEqual(['翻转', '摄像头已开', '挂断', '接听'])
  buttons()[1].click()
  await tap('摄像头已开')
  expect(heard).toEqual([['camera', 1]])
})
