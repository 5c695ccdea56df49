import { beforeEach, expect, test, vi } from 'vitest'
import { fakeService } from '@/common/testing'
import { dialog, notice, showLoading } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { appConfig } from '@/settings'
import { api as catalogue } from '.'
import type { Operation } from './endpoint'

/** What a request says matters here, not what it may say. */
const api = catalogue as unknown as Record<keyof typeof catalogue, Operation>

const pageAt = (path: string) => ({ path, isPulledDown: { value: false } })

/** An app with its session, where `opened` lists the pages that a reply has opened. */
function startApp({ token = 'mine', top = 'pages/module_my/wallet' } = {}) {
  const session = {
    token,
    XAppPackage: 'app.other',
    message_type: 4,
    versions: '3.1.1',
    setUserInfoStorage: vi.fn(() => {
      session.token = ''
    }),
  }
  const store = { is_tokenPop: false }
  const opened: string[] = []
  const open = (page: string) => {
    opened.push(page)
    pages.top = pageAt(page)
  }
  const pages = { top: pageAt(top), push: open, switchTab: open }
  return { session, store, pages, opened, ...fakeService({}, { session, store, pages }) }
}

beforeEach(() => {
  vi.useFakeTimers()
})

test('only requests of the signed-in person carry the token', async () => {
  const { session, sent } = startApp()
  await api.POSTGETMANUAL()
  await api.POSTGETMANUA({ id: 1 })
  session.token = ''
  storage.set('token', 'stored')
  await api.POSTGETMANUAL()
  storage.remove('token')
  await api.POSTGETMANUAL()

  expect(sent.map(({ headers }) => [headers.token, headers.authorization])).toEqual([
    ['mine', 'mine'],
    [undefined, undefined],
    ['stored', 'stored'],
    ['', ''],
  ])
  expect(sent[0]).toMatchObject({
    path: 'about/Agreement/getContent',
    body: '{}',
    headers: { 'x-client-type': '4', 'x-app-package': 'app.other', 'x-version': '3.1.1' },
  })
})

test.each([
  { reply: { code: 1, data: 5 }, gives: { code: 1, msg: '', data: 5 } },
  { reply: { code: 402, msg: '余额不足' }, gives: { code: 402, msg: '余额不足', data: {} } },
  { reply: Response.json({ code: 402 }, { status: 402 }), gives: { code: 402 } },
  { reply: { code: 0, msg: '不行' }, gives: false, toast: '不行' },
  { reply: { code: 0, msg: '' }, gives: false },
  { reply: { code: 501, msg: '稍候' }, gives: false, toast: '稍候' },
  { reply: { code: 4007 }, gives: false, page: 'pages/module_home/empty' },
  { reply: new Response('', { status: 404 }), gives: null, toast: '数据接口不存在' },
  { reply: new Response('', { status: 500 }), gives: null, toast: '数据接口错误，请联系客服' },
  { reply: new Response('', { status: 503 }), gives: null, toast: '服务器繁忙,请稍候重试503' },
  { reply: new Response('<html>Log in to this network</html>'), gives: null },
])('a reply $reply gives $gives', async ({ reply, gives, toast, page }) => {
  const { answers, opened } = startApp()
  answers['user/Bill/purse'] = reply
  expect(await api.POSTWALLET()).toEqual(gives)
  expect(notice.value?.title).toBe(toast)
  expect(opened).toEqual(page ? [page] : [])
})

test('a page whose requests are all halted is one back away', async () => {
  const { answers, opened } = startApp()
  answers['user/Bill/purse'] = { code: 4007 }
  await Promise.all([api.POSTWALLET(), api.POSTWALLET()])
  expect(opened).toEqual(['pages/module_home/empty'])
})

test('whoever asks whether there is an order reads the refusal', async () => {
  const { answers } = startApp()
  answers['order/Order/isOrder'] = { code: 0, msg: '没有订单' }
  expect(await api.POSTUSERCHATISORDERV()).toMatchObject({ code: 0 })
  expect(notice.value).toBeUndefined()
})

test('without a network, or without an answer in 12 seconds, nothing was heard', async () => {
  const { answers } = startApp()
  answers['user/Bill/purse'] = () => Promise.reject(new TypeError('Failed to fetch'))
  expect(await api.POSTWALLET()).toBeNull()

  answers['user/Bill/purse'] = () => new Promise(() => {})
  const late = vi.fn()
  api.POSTWALLET().then(late)
  await vi.advanceTimersByTimeAsync(11_900)
  expect(late).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(200)
  expect(late).toHaveBeenCalledWith(null)
})

test('an ended session opens the log-in page once, until a reply has passed', async () => {
  const { session, answers, opened, pages } = startApp()
  answers['user/Bill/purse'] = { code: 401 }
  showLoading()
  expect(await Promise.all([api.POSTWALLET(), api.POSTWALLET()])).toEqual([false, false])
  expect(notice.value).toBeUndefined()
  expect(session.setUserInfoStorage).toHaveBeenCalledExactlyOnceWith(false, 'expired')
  expect(opened).toEqual([])
  await vi.advanceTimersByTimeAsync(1000)
  expect(opened).toEqual(['pages/login/login'])

  answers['user/Bill/getBillV2'] = { code: 0 }
  await api.POSTBILLV()
  expect(await api.POSTWALLET()).toBe(false)

  answers['user/Bill/getBillV2'] = { code: 403 }
  await api.POSTBILLV()
  pages.top = pageAt('pages/my/my')
  expect(await api.POSTWALLET()).toBe(false)
  await vi.advanceTimersByTimeAsync(1000)
  expect(opened).toHaveLength(2)
})

test.each([
  ['pages/module_my/wallet', ['pages/home/home']],
  ['pages/module_home/news', []],
])('signed in elsewhere while on %s: told once, then at %j', async (top, left) => {
  const { session, answers, opened, store } = startApp({ top })
  answers['user/Bill/purse'] = { code: 409, msg: '在别处登录' }
  await Promise.all([api.POSTWALLET(), api.POSTWALLET()])
  expect(session.setUserInfoStorage).toHaveBeenCalledTimes(2)
  expect(store.is_tokenPop).toBe(true)
  expect(dialog.value).toMatchObject({ content: '在别处登录', showCancel: false, confirmText: '知道了' })
  await confirm()
  expect(dialog.value).toBeUndefined()
  expect(store.is_tokenPop).toBe(false)
  expect(opened).toEqual(left)
})

test('signed in elsewhere without a text: signed out in silence', async () => {
  const { session, answers, store } = startApp()
  answers['user/Bill/purse'] = { code: 409, msg: '' }
  await api.POSTWALLET()
  expect(session.token).toBe('')
  expect(dialog.value).toBeUndefined()
  expect(store.is_tokenPop).toBe(true)
})

test.each([401, 4001, 409])('a late %d to the last person leaves the next one signed in', async (code) => {
  const { session, answers, opened } = startApp()
  answers['user/Bill/purse'] = async () => {
    await vi.advanceTimersByTimeAsync(500)
    return { code, msg: '请重新登录' }
  }
  const late = api.POSTWALLET()
  session.token = 'next'
  showLoading()
  expect(await late).toBe(false)
  await vi.advanceTimersByTimeAsync(1000)
  expect(session.token).toBe('next')
  expect(appConfig.loginModal).toBe(false)
  expect(notice.value?.kind).toBe('loading')
  expect(dialog.value).toBeUndefined()
  expect(opened).toEqual([])
})

test.each<[string, (app: ReturnType<typeof startApp>) => void]>([
  ['has signed in', ({ session }) => (session.token = 'next')],
  ['scans the code', ({ pages }) => (pages.top = pageAt('pages/login/h5/scanlogin'))],
])('whoever %s within the second is not sent to the log-in page', async (_, act) => {
  const app = startApp()
  const { answers, opened } = app
  answers['user/Bill/purse'] = { code: 401 }
  await api.POSTWALLET()
  act(app)
  await vi.advanceTimersByTimeAsync(1000)
  expect(opened).toEqual([])
})

test('a session that is only just being restored is no new one', async () => {
  const { session, answers } = startApp({ token: '' })
  storage.set('token', 'mine')
  answers['user/Bill/purse'] = { code: 401 }
  const early = api.POSTWALLET()
  session.token = 'mine'
  await early
  expect(session.token).toBe('')
})

test('a file goes as a form, and lasts as long as something moves', async () => {
  const { answers, sent } = startApp()
  answers['system/Upload/FormUpload'] = { data: { url: '/uploads/1.jpg' } }
  const filePath = new Blob(['…'], { type: 'image/jpeg' })
  const options = {
    filePath,
    formData: { directory: 'im', tid: 27 },
    header: { own: '1' },
  }
  const reply = await api.POSTUPLOADFORMUPLOAD(options, { url: 'text' })
  expect(reply?.data?.url).toBe('/uploads/1.jpg')
  expect(sent[0].headers).toMatchObject({ own: '1', token: 'mine', 'x-signature': expect.any(String) })
  expect(sent[0].fields).toEqual({ directory: 'im', tid: '27', file: expect.objectContaining({ name: 'file.jpg' }) })

  answers['system/Upload/FormUpload'] = async ({ moves }) => {
    for (let step = 0; step < 3; step++) {
      await vi.advanceTimersByTimeAsync(11_000)
      moves?.()
    }
    return { code: 1 }
  }
  expect(await api.POSTUPLOADFORMUPLOAD({ filePath })).toMatchObject({ code: 1 })
  answers['system/Upload/base64'] = answers['system/Upload/FormUpload']
  expect(await api.POSTUPLOADBASE({ content: 'data:,', directory: 'upload' })).toMatchObject({ code: 1 })

  answers['system/Upload/FormUpload'] = () => new Promise(() => {})
  const stuck = api.POSTUPLOADFORMUPLOAD({ filePath })
  await vi.advanceTimersByTimeAsync(12_000)
  expect(await stuck).toBeNull()
})

async function confirm() {
  if (dialog.value?.kind === 'modal') dialog.value.answer(true)
  await vi.advanceTimersByTimeAsync(0)
}
