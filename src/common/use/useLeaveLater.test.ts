import { expect, test } from 'vitest'
import { openPageWith, paths } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useLeaveLater } from './useLeaveLater'

const open = () => openPageWith('pages/module_my/about', useLeaveLater)

test('the page leaves after the delay, once, however often it was asked', async () => {
  const leaveLater = await open()
  await Promise.all([leaveLater(() => pages.back(), 10), leaveLater(() => pages.back(), 15)])
  expect(paths()).toEqual(['pages/home/home'])
})

test('a page that is no longer on top leaves the person where they are', async () => {
  const leaveLater = await open()
  const leaving = leaveLater(() => pages.back(), 30)
  await pages.push('pages/module_my/coupons')
  await leaving
  expect(paths()).toEqual(['pages/home/home', 'pages/module_my/about', 'pages/module_my/coupons'])
})
