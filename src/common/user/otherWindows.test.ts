import { beforeEach, expect, test } from 'vitest'
import { api } from '@/common/api'
import { $store } from '@/common/store'
import { ann, ben, FakeSocket, fakeService, newest, paths, settled, signIn } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { $user } from '.'
import { followOtherWindows } from './otherWindows'

followOtherWindows()
beforeEach(() => signIn(ann, 'first'))

/** What another window of this browser writes arrives in its order; what is told of it here comes later. */
async function writeElsewhere(values: object, isTold = true) {
  for (const [key, value] of Object.entries(values)) localStorage.setItem(`velqa:${key}`, JSON.stringify(value))
  if (isTold) dispatchEvent(new StorageEvent('storage', { key: 'velqa:token', storageArea: localStorage }))
  await settled(50)
}
const signInElsewhere = (person = ann, isTold = true) => writeElsewhere({ userinfo: person, token: 'second' }, isTold)

test.each([
  ['a late 401', () => api.POSTWALLET()],
  ['a late 409', () => api.POSTWALLET()],
  ['a late kick_out', async () => newest().push({ type: 'kick_out', msg: '在别处登录' })],
])('%s leaves the log-in of another window alone', async (name, arrive) => {
  fakeService({ 'user/Bill/purse': { code: Number(name.slice(-3)) || 1 } })
  $store.Open()
  newest().accept()
  await signInElsewhere(ann, false)
  await arrive()
  await settled(1100)
  expect([storage.get('token'), storage.get('userinfo'), paths()]).toEqual(['second', ann, ['pages/home/home']])

  await signInElsewhere()
  expect([$user.token, $user.userinfo.id, FakeSocket.all.length]).toEqual(['second', 15, 2])
})

test.each([
  ['a log-out takes this one home', { token: '', userinfo: '' }, '', 'pages/home/home'],
  ['another person finds nothing open', { userinfo: ben, token: 'second' }, 'second', 'pages/home/home'],
  ['a renewed log-in changes nothing', { userinfo: ann, token: 'second' }, 'second', 'pages/module_my/wallet'],
  [
    'an expired session is renewed by a log-in in any window',
    { draftsSetAside: { owner: 15, drafts: {} }, token: '', userinfo: '' },
    '',
    'pages/login/login',
  ],
  ['a token without its person is no session', { userinfo: '', token: 'second' }, '', 'pages/home/home'],
])('in another window %s', async (_, written, token, page) => {
  await pages.push('pages/module_my/wallet')
  $store.wallet = { money: 5 }
  await writeElsewhere(written)
  expect([$user.token, $store.wallet, pages.top?.path]).toEqual([token, {}, page])
})
