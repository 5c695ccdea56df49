import { expect, test, vi } from 'vitest'
import { fakeService, openPageWith, settled, signIn, told } from '@/common/testing'
import { app } from '@/platform/app'
import { wechatCards } from '@/platform/vendors/wechatCards'
import { useInvitation } from './useInvitation'

const CODE = 'user/User/getInviteCode'

test('inside WeChat nothing is passed on without the own code; one that did not come is asked for again', async () => {
  signIn()
  app.insideWechat = true
  const offered = vi.spyOn(wechatCards, 'offer').mockResolvedValue(true)
  const { answers } = fakeService({
    [CODE]: () => new Response(null, { status: 502 }),
    'system/Config/getConfig': { data: {} },
    'user/UserAuth/getJSSDK': { data: { timestamp: 1 } },
  })
  const view = await openPageWith('pages/module_my/invite', useInvitation)
  await settled()
  await view.shareLink()
  expect([told(), view.layer, offered.mock.calls.length]).toEqual(['邀请码获取失败，请稍后重试', undefined, 0])

  answers[CODE] = { data: { invite_code: 'V15' } }
  await view.shareLink()
  expect([view.layer, offered.mock.calls[0][0].link]).toEqual(['hint', expect.stringContaining('?invite_code=V15')])
})
