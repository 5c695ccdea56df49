import { expect, test } from 'vitest'
import { dialog } from '@/platform/messages'
import type { ChatMessage } from './message'
import { tapNotice } from './notice'

test.each([
  ['noOnlineRemind()', 'remindWhenOnline'],
  ['busyRemind()', 'remindWhenFree'],
])('a notice marked with %s offers it', (mark, wish) => {
  expect(tapNotice({ type: 1, content: `老师不在，<span onClick="${mark}">提醒我</span>` } as ChatMessage)).toBe(wish)
})

test('the rules open from the notice that names them', () => {
  tapNotice({ type: 1, content: '<span onclick="pourMsg()">《倾述须知》</span>' } as ChatMessage)
  expect(dialog.value).toMatchObject({ title: '倾述须知' })
})
