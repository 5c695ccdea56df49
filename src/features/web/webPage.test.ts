import { expect, test } from 'vitest'
import { storage } from '@/platform/storage'
import { appConfig } from '@/settings'
import { webPage } from './webPage'

const own = appConfig.shareUrl

test.each([
  [`${own}/pages/a?b=1&c=#d`, `${own}/pages/a?b=1&c=#d`, '活动'],
  [`${own}/pages/module_my/JoinUs`, `${own}/pages/module_my/JoinUs?type=2`, '活动'],
  [`${own}/uploads/im/1.png`, `${own}/uploads/im/1.png`, new URL(own).host],
  ['https://other.example/a', 'https://other.example/a', 'other.example'],
  [`${own}@other.example/`, `${own}@other.example/`, 'other.example'],
  [`${own}.other.example/`, `${own}.other.example/`, `${new URL(own).host}.other.example`],
  ['javascript:alert("http://velqa.example")', ''],
  ['data:text/html,http', ''],
  ['https://', ''],
  [undefined, ''],
])('%s shows %s under the title %s', (src, address, title?: string) => {
  const page = webPage({ src, title: '活动' })
  expect([page.address, page.title]).toEqual([address, title])
})

test('what lies beside the app reads its store only if it is a page of the service', () => {
  appConfig.shareUrl = location.origin
  storage.set('hcappurl', `${location.origin}/chat_app.html?uniqueId=1`)
  const beside = ['/uploads/im/1.svg', '/pages/a'].map((path) => location.origin + path)
  const mayRead = [`${own}/uploads/im/1.svg`, ...beside, 'hcappurl'].map((src) =>
    webPage({ src }).rights?.includes('same-origin'),
  )
  expect(mayRead).toEqual([true, false, true, true])
})

test('a stored chat address keeps the page title, and none shows nothing', () => {
  const address = 'https://velqa.example/chat_app.html?uniqueId=1'
  storage.set('hcappurl', address)
  expect(webPage({ src: 'hcappurl', title: '客服' })).toEqual({ address, rights: expect.any(String) })
  storage.remove('hcappurl')
  expect(webPage({ src: 'hcappurl' })).toEqual({ address: '' })
})
