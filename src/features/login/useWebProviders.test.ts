import { expect, test, vi } from 'vitest'
import { openStill, settled, told } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useWebProviders } from './useWebProviders'

const QQ = 'user/UserAuth/getQQCode'

const open = (answer: Parameters<typeof openStill>[2]) =>
  openStill('pages/login/login', () => useWebProviders(() => true), answer)

test.each([
  [{ code: 406, msg: '暂不可用' }, '暂不可用'],
  [{ code: 0 }, '没有成功，请稍后再试'],
  [{ data: { url: '' } }, '网络没有响应，请检查后再试'],
])('%j leads nowhere, and the person is told', async (reply, words) => {
  const { page } = await open({ [QQ]: reply })
  await page.leaveForQq()
  expect(told()).toBe(words)
})

test.each([
  ['leads to the provider', () => {}, [['https://qq.test/']]],
  ['takes nobody away who has gone on', () => pages.back(), []],
])('an address %s', async (_, goOn, ways) => {
  const assign = vi.spyOn(location, 'assign').mockReturnValue()
  const late = async () => {
    await goOn()
    return { data: { url: 'https://qq.test/' } }
  }
  const { page } = await open({ [QQ]: late })
  page.leaveForQq()
  await settled()
  expect(assign.mock.calls).toEqual(ways)
})
