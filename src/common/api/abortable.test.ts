import { expect, test, vi } from 'vitest'
import { fakeService } from '@/common/testing'
import { dialog, notice } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { appConfig } from '@/settings'
import { api as catalogue } from '.'
import { cancelRequest, InitialRequest } from './abortable'
import { askEarly } from './early'
import type { Operation } from './endpoint'

/** What a request says matters here, not what it may say. */
const api = catalogue as unknown as Record<keyof typeof catalogue, Operation>

const { POSTHOMEBANNER: BANNERS } = api

const pageAt = (path: string) => ({ path, isPulledDown: { value: true } })

function startApp() {
  const session = {
    token: 'mine',
    XAppPackage: '',
    message_type: 3,
    versions: '3.1.0',
    setUserInfoStorage() {
      session.token = ''
    },
  }
  const pages = { top: pageAt('pages/home/home'), push() {}, switchTab() {} }
  return { session, pages, ...fakeService({}, { session, pages }) }
}

test('a tab that hides ends what is pending and learns its number at the next show', async () => {
  const { answers, pages } = startApp()
  const home = pages.top
  answers['slide/Slide/index'] = () => new Promise(() => {})
  answers['user/ImRead/getCount'] = () => Promise.reject(new TypeError('Failed to fetch'))
  expect(await InitialRequest(api.POSTCOUNT)).toBeNull()
  await InitialRequest(api.POSTSYSTEM)
  const pending = [InitialRequest(BANNERS), InitialRequest(BANNERS)]

  home.isPulledDown.value = true
  cancelRequest('home')
  pages.top = pageAt('pages/my/my')
  expect(await Promise.all(pending)).toEqual([null, null])
  expect(storage.get('requestQueue_home')).toBe(3)
  expect([home, pages.top].map(({ isPulledDown }) => isPulledDown.value)).toEqual([false, true])
  cancelRequest('home')
  expect(storage.get('requestQueue_home')).toBe(0)
})

test('it always carries the token of the session, and never the stored one', async () => {
  const { session, sent } = startApp()
  await InitialRequest(BANNERS, { page: 1 })
  session.token = ''
  storage.set('token', 'stored')
  await InitialRequest(BANNERS)
  expect(sent.map(({ headers, body }) => [headers.token, headers.authorization, body])).toEqual([
    ['mine', 'mine', '{"page":1}'],
    ['', '', ''],
  ])
})

test('what was asked for early answers the page once, and only when it asks for the same', async () => {
  const { sent } = startApp()
  const asks = async (ask: (fields: object) => Promise<unknown>, ...pages: number[]) => {
    for (const page of pages) await ask({ page })
    return sent.splice(0).map(({ body }) => body)
  }
  const { listTeachers, GETMINDLIST } = api
  askEarly(listTeachers, { page: 1 })
  expect(await asks((fields) => InitialRequest(listTeachers, fields), 1, 1)).toEqual(['{"page":1}', '{"page":1}'])
  askEarly(GETMINDLIST, { page: 1 })
  expect(await asks(GETMINDLIST, 2, 1)).toEqual(['{"page":1}', '{"page":2}', '{"page":1}'])
  // Later the answer would be old.
  askEarly(GETMINDLIST, { page: 1 })
  expect(sent).toEqual([])
})

test('an early answer that has failed, has grown old or belongs to another session is asked for again', async () => {
  const { answers, sent, session } = startApp()
  const { POSTPERSONALDETAIL, POSTSTARTMINUTEPRICE, GETMINDCATELIST } = api
  answers['user/User/getTeacherPersonalV3'] = () => Promise.reject(new TypeError('Failed to fetch'))
  await Promise.all([POSTPERSONALDETAIL, POSTSTARTMINUTEPRICE, GETMINDCATELIST].map((one) => askEarly(one, {})))
  await POSTPERSONALDETAIL({})
  expect(sent.splice(0)).toHaveLength(4)

  session.token = 'next'
  await GETMINDCATELIST({})
  session.token = 'mine'
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000)
  await POSTSTARTMINUTEPRICE({})
  expect(sent).toHaveLength(2)
})

test('a refusal is always shown, and a reply leaves the log-in guard as it is', async () => {
  const { answers } = startApp()
  appConfig.loginModal = true
  answers['order/Order/isOrder'] = { code: 0, msg: '' }
  expect(await InitialRequest(api.POSTUSERCHATISORDERV)).toBe(false)
  expect(notice.value).toMatchObject({ kind: 'toast', title: '' })
  expect(await InitialRequest(BANNERS)).toMatchObject({ code: 1 })
  expect(appConfig.loginModal).toBe(true)
})

test.each([
  { status: 500, body: 'Oops', toast: '数据接口错误，请联系客服' },
  { status: 503, body: '{"code":1}', toast: '服务器繁忙,请稍候重试503' },
  { status: 404, body: '', toast: '数据接口不存在' },
])('HTTP $status is told and counts as no answer', async ({ status, body, toast }) => {
  const { answers } = startApp()
  answers['slide/Slide/index'] = new Response(body, { status })
  expect(await InitialRequest(BANNERS)).toBeNull()
  expect(notice.value?.title).toBe(toast)
})

test('signed in elsewhere: out at once, told after a second, also without a text', async () => {
  vi.useFakeTimers()
  const { session, answers } = startApp()
  answers['slide/Slide/index'] = { code: 409, msg: '' }
  expect(await Promise.all([InitialRequest(BANNERS), InitialRequest(BANNERS)])).toEqual([false, false])
  expect(session.token).toBe('')
  expect(dialog.value).toBeUndefined()
  vi.advanceTimersByTime(1000)
  expect(dialog.value).toMatchObject({ title: '温馨提示', content: '您的账号在另一端有登录过，需要重新登录' })
})
