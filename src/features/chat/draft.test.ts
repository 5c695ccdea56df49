import { expect, test, vi } from 'vitest'
import { session } from '@/common/user/state'
import { storage } from '@/platform/storage'
import { openDraft } from './draft'

const kept = (mark_id: string) => storage.get(`chatInput${mark_id}`)

test('what was typed while a text is on its way stays, whatever becomes of the text', () => {
  const draft = openDraft('1')
  draft.text = '今天'
  const settle = draft.take()
  expect([draft.text, kept('1')]).toEqual(['', '今天'])
  draft.text = '还有'
  settle(true)
  expect([draft.text, kept('1')]).toEqual(['还有', '还有'])

  draft.take()(true)
  expect(kept('1')).toBeUndefined()
})

test('texts that fail come back in the order in which they were written', () => {
  const draft = openDraft('2')
  const settles = ['一', '二', '三'].map((text) => {
    draft.text = text
    return draft.take()
  })
  draft.text = '四'
  expect(kept('2')).toBe('一\n二\n三\n四')

  settles[2](false)
  settles[1](true)
  settles[0](false)
  expect(draft.text).toBe('一\n三\n四')
  expect(kept('2')).toBe('一\n三\n四')
})

test('another page of the conversation shows the same input, the next session what the store has for it', () => {
  const draft = openDraft('3')
  draft.text = '只说给你听'
  const settle = draft.take()
  expect(openDraft('3').text).toBe('')
  draft.text = '还在写'
  expect(openDraft('3').text).toBe('还在写')

  session.token = 'next'
  storage.remove('chatInput3')
  settle(false)
  expect(kept('3')).toBeUndefined()
  expect(openDraft('3').text).toBe('')
  storage.set('chatInput3', '只说给你听\n还在写')
  session.token = 'again'
  expect(openDraft('3').text).toBe('只说给你听\n还在写')
})

test('a text that is sent leaves what another window has for the same conversation', () => {
  const draft = openDraft('5')
  draft.text = '在吗'
  const settle = draft.take()
  storage.set('chatInput5', '还在另一个窗口写')
  settle(true)
  expect(kept('5')).toBe('还在另一个窗口写')
})

test('a text that was saved the first time leaves the input also when it has failed again or been written on since', async () => {
  const draft = openDraft('6')
  draft.text = '在吗'
  draft.take(10)(false)
  draft.take(12)(false)

  vi.resetModules()
  const { openDraft: openAfterRestart } = await import('./draft')
  const restored = openAfterRestart('6')
  restored.text += '，好累'
  restored.drop(11, '在吗')
  expect(restored.text).toBe('，好累')
})

test('a text that was saved although nobody heard of it leaves the input; a repeated one stays', async () => {
  const draft = openDraft('4')
  draft.text = '在吗'
  draft.take(10)
  draft.text = '好累'

  vi.resetModules()
  const { openDraft: openAfterRestart } = await import('./draft')
  const restored = openAfterRestart('4')
  restored.drop(9, '好累')
  expect(restored.text).toBe('在吗\n好累')
  restored.drop(11, '在吗')
  expect([restored.text, kept('4')]).toEqual(['好累', '好累'])

  restored.take(11)(true)
  restored.text = '好累'
  restored.drop(12, '好累')
  expect(restored.text).toBe('好累')

  restored.take(12)(false)
  restored.text += '，你在吗'
  restored.drop(13, '好累')
  expect(restored.text).toBe('，你在吗')
})
