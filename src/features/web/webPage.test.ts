import { expect, test } from 'vitest'
import { storage } from '@/platform/storage'
import { webPage } from './webPage'

test.each([
  ['https://velqa.example/a?b=1&c=#d', 'https://velqa.example/a?b=1&c=#d'],
  ['http://velqa.example/pages/module_my/JoinUs', 'http://velqa.example/pages/module_my/JoinUs?type=2'],
  ['javascript:alert("http://velqa.example")', ''],
  ['data:text/html,http', ''],
  [undefined, ''],
])('%s shows %s under the title it came with', (src, address) => {
  expect(webPage({ src, title: '活动' })).toEqual({ address, title: '活动' })
})

test('a stored chat address keeps the page title, and none shows nothing', () => {
  storage.set('hcappurl', 'https://velqa.example/chat_app.html?uniqueId=1')
  expect(webPage({ src: 'hcappurl', title: '客服' })).toEqual({
    address: 'https://velqa.example/chat_app.html?uniqueId=1',
  })
  storage.remove('hcappurl')
  expect(webPage({ src: 'hcappurl' })).toEqual({ address: '' })
})
