import { expect, test } from 'vitest'
import { openPageWith, paths, settled } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useLeaveLater } from './useLeaveLater'

const open = () => openPageWith('pages/module_my/about', useLeaveLater)

test('the page leaves after the delay, once, however often it was asked', async () => {
  const leaveLater = await open()
  await Promise.all([leaveLater(() => pages.back(), 10), leaveLater(() => pages.back(), 15)])
  expect(paths()).toEqual(['pages/home/home'])
})

test('a page that is covered by then leaves when it is seen again, and never in place of the one above', async () => {
  const leaveLater = await open()
  const leaving = leaveLater(() => pages.back(), 10)
  await pages.push('pages/module_utterance/calldudu')
  await settled(20)
  expect(paths()).toHaveLength(3)
  await pages.back()
  await leaving
  expect(paths()).toEqual(['pages/home/home'])
})

test('a page that the person has left does nothing more, and keeps nobody waiting', async () => {
  const leaveLater = await open()
  const early = leaveLater(() => pages.back(), 10)
  await pages.replace('pages/module_my/coupons')
  await early
  expect(paths()).toEqual(['pages/home/home', 'pages/module_my/coupons'])
})
