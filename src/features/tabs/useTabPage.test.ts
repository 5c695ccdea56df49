import { expect, test, vi } from 'vitest'
import { routes, tabs } from '@/common/routes'
import { fakeService, lea, openPageWith, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { setNetwork } from '@/platform/device/network'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { useTabPage } from './useTabPage'

async function openTab(resume?: () => void) {
  signIn(lea)
  const service = fakeService({ 'integral/TeacherLog/getNotice': { data: { teacher_integral: '扣除2分' } } })
  const log: string[] = []
  const tab = await openPageWith('pages/my/my', () =>
    useTabPage({ tag: 'my', show: () => log.push('show'), refresh: () => log.push('refresh'), resume }),
  )
  await settled()
  return { ...tab, log, service, paths: () => service.sent.map(({ path }) => path) }
}

test('each show loads, takes up what was cut off, counts and reports; a listener hears about their points', async () => {
  storage.set('firstlogin', 1)
  const { log, service, paths, pointsNotice } = await openTab()
  expect(log).toEqual(['show'])
  expect(paths()).toEqual(expect.arrayContaining(['system/System/init', 'user/ImRead/getCount']))
  expect(pointsNotice.value).toBe('扣除2分')
  expect(storage.get('firstlogin')).toBe(2)

  await pages.push('pages/module_my/about')
  expect(paths()).toContain('stats/PageVisitor/create')
  storage.set('requestQueue_my', 2)
  service.answers['integral/TeacherLog/getNotice'] = { data: { teacher_integral: '' } }
  await pages.back()
  await settled()
  expect(log).toEqual(['show', 'refresh', 'show'])
  expect(storage.get('requestQueue_my')).toBe(0)

  expect(pointsNotice.value).toBe('扣除2分')
  $user.setUserInfoStorage(false)
  expect(pointsNotice.value).toBe('')
})

test('without a network a pull says so and loads nothing; the page on top refreshes when the network is back', async () => {
  const { log } = await openTab()
  setNetwork('none')
  setNetwork('wifi')
  setNetwork('cellular')
  await settled()
  expect(log).toEqual(['show', 'refresh'])

  await pages.push('pages/module_my/about')
  setNetwork('none')
  setNetwork('wifi')
  storage.set('requestQueue_my', 1)
  setNetwork('none')
  await pages.back()
  await settled()
  expect(log).toEqual(['show', 'refresh', 'show'])
  expect(told()).toBe('Velqa:网络连接断开，请检查网络设置')
})

test('a page may take up a cut-off load its own way', async () => {
  const resume = vi.fn()
  const { log } = await openTab(resume)
  await pages.push('pages/module_my/about')
  storage.set('requestQueue_my', 1)
  await pages.back()
  expect([resume.mock.calls.length, log]).toEqual([1, ['show', 'show']])
})

test('a finger can pull every tab', () => {
  expect(tabs.filter(({ path }) => !routes[path].pullDown)).toEqual([])
})
