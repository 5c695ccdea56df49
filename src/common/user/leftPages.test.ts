import { expect, test } from 'vitest'
import { ann, ben, paths, settled, signIn } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { $user } from '.'

const WALLET = 'pages/module_my/wallet'
const LISTENER = 'pages/module_my/personal'

test.each([
  ['the same person is back where they were', ann, [WALLET], [], ['pages/home/home', WALLET]],
  ['another person finds none of their pages', ben, [WALLET], [], ['pages/home/home']],
  ['what was opened since stays', ben, [], [LISTENER], ['pages/home/home', LISTENER]],
] as const)('after a session has expired %s', async (_, next, before, since, expected) => {
  signIn()
  for (const path of before) await pages.push(path)
  $user.setUserInfoStorage(false, 'expired')
  for (const path of since) await pages.push(path)
  $user.setUserInfoStorage(next, 'next')
  await settled(50)
  expect(paths()).toEqual(expected)
})
