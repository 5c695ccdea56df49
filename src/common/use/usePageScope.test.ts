import { expect, test } from 'vitest'
import { openPageWith } from '@/common/testing'
import { events } from '@/platform/events'
import { pages } from '@/platform/pages/stack'
import { usePageScope } from './usePageScope'

const wait = (ms: number) => new Promise((done) => setTimeout(done, ms))

test('timers, listeners and whatever else a page started end with it, even when it is closed while they run', async () => {
  const scope = await openPageWith('pages/module_my/about', usePageScope)
  const log: string[] = []
  scope.timeout(() => log.push('early'), 5)
  scope.timeout(() => log.push('late'), 60)
  scope.timeout(() => log.push('cancelled'), 5)()
  scope.interval(() => log.push('tick'), 20)
  scope.listen('connectStatusChange', (isConnected) => log.push(`heard ${isConnected}`))
  scope.own(() => log.push('closed'))
  events.emit('connectStatusChange', true)
  await wait(30)
  expect(log).toEqual(['heard true', 'early', 'tick'])

  const closing = pages.back()
  await closing
  events.emit('connectStatusChange', false)
  await wait(60)
  expect(log).toEqual(['heard true', 'early', 'tick', 'closed'])

  scope.own(() => log.push('too late'))
  expect(log.at(-1)).toBe('too late')
})
