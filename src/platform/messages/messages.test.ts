import { beforeEach, expect, test, vi } from 'vitest'
import { dialog, dismissDialog, hideLoading, notice, showActions, showLoading, showModal, showToast } from '.'

const shown = () => notice.value?.title

beforeEach(() => {
  vi.useFakeTimers()
  vi.runAllTimers()
  hideLoading()
})

test('a toast takes the place of what was there and leaves after its own time', () => {
  showLoading('加载中')
  showToast('第一')
  vi.advanceTimersByTime(1000)
  showToast('第二')
  vi.advanceTimersByTime(1499)
  expect(shown()).toBe('第二')
  vi.advanceTimersByTime(1)
  expect(shown()).toBeUndefined()
})

test('ending an overlay leaves everything that was opened since', () => {
  const endFirst = showLoading('一')
  const endSecond = showLoading('二')
  endFirst()
  expect(shown()).toBe('二')
  endSecond()
  expect(shown()).toBeUndefined()

  const endThird = showLoading('三')
  showToast('已保存')
  endThird()
  hideLoading()
  expect(shown()).toBe('已保存')
})

test('an overlay that follows a toast is not ended by the toast’s time', () => {
  showToast('已保存')
  const end = showLoading('提交中')
  vi.advanceTimersByTime(5000)
  expect(shown()).toBe('提交中')
  end()
})

test('questions wait for each other, and a back is never a yes', async () => {
  const first = showModal({ content: '删除?' })
  const second = showActions(['相册', '拍照'])
  const third = showModal({ content: '退出?' })

  const question = dialog.value
  if (question?.kind !== 'modal') throw new Error('the first question is not open')
  expect(question.content).toBe('删除?')
  question.answer(true)
  question.answer(true)
  expect(dialog.value?.kind).toBe('actions')
  expect([dismissDialog(), dismissDialog(), dismissDialog()]).toEqual([true, true, false])
  expect(await Promise.all([first, second, third])).toEqual([true, -1, undefined])
})
