import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { fakeService, openPageWith, settled, signIn, told } from '@/common/testing'
import { share } from '@/platform/device/share'
import { notice } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import DirectoryPoster from './DirectoryPoster.vue'
import { friends, qq } from './targets'
import { usePoster } from './usePoster'

const KEEP = 'system/Upload/base64'

test('a poster that cannot be drawn says so, and the next tap draws again', async () => {
  const { asked } = fakeService({ [KEEP]: { data: { url: '/uploads/1.png' } } })
  const sent = vi.spyOn(share, 'send').mockResolvedValue(true)
  const draw = vi.fn<() => Promise<string | undefined>>().mockRejectedValueOnce(new Error('No picture'))
  const poster = await openPageWith('pages/my/my', () => usePoster({ draw }))
  await poster.send(friends)
  expect([told(), asked(KEEP)]).toEqual(['海报绘制失败，请稍后重试', []])

  draw.mockResolvedValue('data:image/png;base64,AA==')
  await poster.send(friends)
  await settled()
  expect(sent).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ scene: 'WXSceneSession', type: 2 }))
})

test('who leaves while a poster is on its way takes neither its note nor its sheet along', async () => {
  fakeService({ [KEEP]: { data: { url: '/uploads/1.png' } } })
  const sent = vi.spyOn(share, 'send').mockResolvedValue(true)
  const poster = await openPageWith('pages/module_my/invite', () => usePoster({ draw: async () => 'data:,' }))
  const run = poster.send(friends)
  await pages.back()
  expect(notice.value).toBeUndefined()
  await run
  expect(sent).not.toHaveBeenCalled()
})

test('nothing is drawn for an app that is not there', async () => {
  vi.spyOn(share, 'hasApp').mockResolvedValue(false)
  const draw = vi.fn(async () => '')
  const poster = await openPageWith('pages/my/my', () => usePoster({ draw }))
  await poster.send(qq)
  expect([told(), draw.mock.calls.length]).toEqual(['您还未安装QQ客户端, 请先进行安装', 0])
})

test('a code that did not come with the page is asked for again for the poster', async () => {
  const CODE = 'system/Qrcode/getQrCode'
  const { asked } = fakeService({ [CODE]: () => new Response('', { status: 502 }) })
  signIn()
  const draw = () => h(DirectoryPoster, { open: true, title: '低价咨询', type: 1 })
  await openPageWith('pages/my/my', () => {}, { draw })
  await settled()
  expect(asked(CODE).length).toBe(1)
  document.querySelector<HTMLElement>('button.poster')?.click()
  await settled()
  expect(asked(CODE).length).toBe(2)
})
