import { expect, test, vi } from 'vitest'
import { h, ref } from 'vue'
import { fakeService, openPageWith } from '@/common/testing'
import { pages, systemBack } from '@/platform/pages/stack'
import type { CaptchaOptions } from '@/platform/vendors/captcha'
import SlideCaptcha from './SlideCaptcha.vue'

const VERIFY = 'system/Sms/verifyCaptcha'

/** The vendor: it notes how it was set up, and draws what the page has to clear away. */
async function open(answers: Parameters<typeof fakeService>[0]) {
  const built: CaptchaOptions[] = []
  window.initAliyunCaptcha = (options) => {
    built.push(options)
    for (const id of ['aliyunCaptcha-mask', 'aliyunCaptcha-window-popup'])
      document.body.append(Object.assign(document.createElement('div'), { id }))
  }
  fakeService(answers)
  const events: unknown[] = []
  const captcha = ref<InstanceType<typeof SlideCaptcha>>()
  const props = { ref: captcha, onPassed: (ticket: unknown) => events.push(ticket) }
  await openPageWith('pages/module_my/set_pwd', () => {}, { draw: () => h(SlideCaptcha, props) })
  await vi.waitFor(() => expect(built).toHaveLength(1))
  return { built, events, captcha, slide: () => built.at(-1)?.captchaVerifyCallback('slid') }
}

test('the verdict is that of this very slide, however slow the network', async () => {
  const verdicts = [
    { code: 0, msg: '请重试' },
    { code: 1, data: { request_id: 'ticket' } },
  ]
  const slowly = () => new Promise<object>((resolve) => setTimeout(() => resolve(verdicts.shift() ?? {}), 30))
  const { built, events, slide } = await open({ [VERIFY]: slowly })
  expect(built[0]).toMatchObject({ mode: 'popup', element: '#captcha-element', button: '#captcha-button' })
  expect(await slide()).toEqual({ captchaResult: false, bizResult: true })
  expect(events).toEqual([])
  expect(await slide()).toEqual({ captchaResult: true, bizResult: true })

  // The next code will need another pass.
  await vi.waitFor(() => expect([events.at(-1), built.length]).toEqual([{ request_id: 'ticket' }, 2]), 3000)
  expect(document.querySelectorAll('#aliyunCaptcha-mask')).toHaveLength(1)
  await pages.back()
  expect(document.querySelectorAll('#aliyunCaptcha-mask, #aliyunCaptcha-window-popup')).toHaveLength(0)
})

test('whoever taps and sees no captcha can still leave the page', async () => {
  const { captcha } = await open({})
  await captcha.value?.openCaptcha()
  systemBack()
  systemBack()
  await vi.waitFor(() => expect(pages.isTop('pages/module_my/set_pwd')).toBe(false))
})
