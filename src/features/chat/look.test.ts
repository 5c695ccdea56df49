import { expect, test } from 'vitest'
import { ann, lea, signIn } from '@/common/testing'
import { Kind } from './kinds'
import { chatLook, drawnAs, evidenceLook, historyLook, serviceLook } from './look'
import type { ChatMessage } from './message'

const said = (type: number, more = {}) => ({ sub_type: 'message', type, ...more })
const noted = (type: number, more = {}) => ({ sub_type: 'notice', type, ...more })

test.each([
  // In the chat, as evidence, in the history, and in the talk with the service.
  [said(Kind.Text), 'message', 'message', 'message', 'message'],
  [said(Kind.Quote), 'message', 'message', undefined, 'message'],
  [said(Kind.Gift), 'message', 'message', undefined, undefined],
  [said(Kind.Text, { withdrawal_status: 1 }), 'recalled', 'recalled', undefined, undefined],
  [noted(Kind.HelpPost), 'card', 'card', undefined, undefined],
  [noted(Kind.Text, { push_staus: 0 }), 'notice', 'notice', undefined, 'notice'],
  [noted(Kind.Text, { push_staus: 1 }), 'notice', 'notice', undefined, undefined],
  [noted(Kind.Text, { push_staus: 2 }), 'notice', 'notice', undefined, 'notice'],
  [noted(Kind.CouponNotice, { push_staus: 1 }), undefined, undefined, undefined, undefined],
])('%o as a user sees it', (row, ...expected) => {
  signIn(ann)
  const looks = [chatLook, evidenceLook, historyLook, serviceLook]
  expect(looks.map((look) => drawnAs(row as ChatMessage, look))).toEqual(expected)
})

test('listeners see what is meant for them', () => {
  signIn(lea)
  const meant = [noted(Kind.CouponNotice, { push_staus: 1 }), noted(Kind.Text, { push_staus: 1 })]
  expect(meant.map((row) => drawnAs(row as ChatMessage, serviceLook))).toEqual(['notice', 'notice'])
})
