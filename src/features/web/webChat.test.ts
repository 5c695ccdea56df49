import { expect, test } from 'vitest'
import { $user } from '@/common/user'
import { storage } from '@/platform/storage'
import { storeWebChatLinks } from './webChat'

test('the web chat knows a user by name and number, and nobody else', () => {
  Object.assign($user, {
    userinfo: { id: 15, identity_id: 0, headimg: '/a.png', nickname: '晚风 & 小满', number: '7' },
  })
  storeWebChatLinks()
  const { pathname, searchParams } = new URL(storage.get('hcxcxurl') ?? '')
  expect(pathname).toBe('/chat_min.html')
  expect(searchParams.get('uniqueId')).toBe('a_min_15')
  expect(searchParams.get('customer')).toBe(
    '{"head":"https://api.velqa.test/a.png","名称":"晚风 & 小满","编号":"a_min_7"}',
  )

  for (const userinfo of [{}, { id: 27, identity_id: 1 }]) {
    Object.assign($user, { userinfo })
    storeWebChatLinks()
    expect(storage.get('hcxcxurl')).toBe('https://api.velqa.test/chat_min.html')
  }
})
