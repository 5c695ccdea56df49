import { expect, test, vi } from 'vitest'
import { openStill, settled, signIn, told } from '@/common/testing'
import { pages, tapTab } from '@/platform/pages/stack'
import { guardNotification, guardTeenagers } from './guard'

const STATUS = 'user/Teen/getStatus'

test('a lost answer and a quick tap lead nobody around the mode for teenagers', async () => {
  signIn()
  const { asked, answers } = await openStill('pages/utterance/utterance', () => {}, {
    [STATUS]: () => new Response('', { status: 502 }),
  })
  guardTeenagers()
  guardTeenagers()
  await settled()
  await pages.push('pages/module_home/search')
  answers[STATUS] = { data: { status: 1 } }
  await settled(2990)
  // The tap comes while the sounds are on their way.
  const relaunch = vi.spyOn(pages, 'relaunch').mockImplementationOnce(() => {
    tapTab(2)
    return Promise.resolve(false)
  })
  await settled(500)
  expect([asked(STATUS).length, relaunch.mock.calls.length]).toEqual([2, 2])
  expect([pages.stack.map(({ url }) => url), told()]).toEqual([
    ['/pages/module_home/sleepaudi?id=1&curr=0'],
    '青少年模式开启成功',
  ])
})

test('a tapped notification waits for nobody but those who were in this mode', async () => {
  signIn()
  let status = 1
  const answers = { [STATUS]: () => Response.json({ code: 1, data: { status } }) }
  await openStill('pages/utterance/utterance', () => {}, answers)
  const open = vi.fn()
  guardNotification(open)
  expect(open).toHaveBeenCalledTimes(1)
  await settled()
  guardNotification(open)
  await settled()
  expect([open.mock.calls.length, pages.top?.path]).toEqual([1, 'pages/module_home/sleepaudi'])

  // A guardian has ended it on another phone.
  status = 0
  guardNotification(open)
  expect(open).toHaveBeenCalledTimes(1)
  await settled()
  expect(open).toHaveBeenCalledTimes(2)
})
