import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { api } from '@/common/api'
import { store } from '@/common/store/state'
import { getWallet } from '@/common/store/wallet'
import { ann, fakeService, openPageWith, settled, signIn } from '@/common/testing'
import { setNetwork } from '@/platform/device/network'
import { pages } from '@/platform/pages/stack'
import { usePageLoad } from './usePageLoad'

const PATH = 'user/Bill/purse'
const read = async () => (await api.POSTWALLET()) !== false

async function open(code: number, options?: Parameters<typeof usePageLoad>[1]) {
  const { answers, asked } = fakeService({ [PATH]: { code } })
  const { state, load } = await openPageWith('pages/module_my/wallet', () => usePageLoad(read, options))
  await settled()

  /** The page is left and seen again, the service answering like this by now. */
  async function comeBack(code: number) {
    answers[PATH] = { code }
    await pages.push('pages/module_my/about')
    await pages.back()
    await settled()
    return [state.value, asked(PATH).length]
  }
  return { state, load, comeBack }
}

test('a load that ended in the log-in runs again once somebody has logged in, and leads nobody there twice', async () => {
  signIn()
  const { state, comeBack } = await open(401)
  expect(state.value).toBe('signedOut')
  expect(await comeBack(401)).toEqual(['signedOut', 1])
  signIn(ann, 'next')
  expect(await comeBack(1)).toEqual(['ready', 2])
  expect(await comeBack(1)).toEqual(['ready', 2])

  // What stands there stays while it is read for the newer session.
  signIn(ann, 'newest')
  expect(await comeBack(0)).toEqual(['ready', 3])
  // A second after a session has ended the log-in opens: not in the next test.
  await settled(1000)
})

test('what only a signed-in person has is not asked for without one, nor shown any longer', async () => {
  const { state, load, comeBack } = await open(1, { needsLogin: true, isLive: true })
  await load()
  await settled()
  expect([state.value, pages.top?.path]).toEqual(['signedOut', 'pages/login/login'])
  await pages.back()
  signIn()
  expect(await comeBack(1)).toEqual(['ready', 1])
  expect(await comeBack(1)).toEqual(['ready', 2])
  signIn(ann, '')
  expect(await comeBack(1)).toEqual(['signedOut', 2])
})

test('what did not come for want of a network comes with it, where the person still looks', async () => {
  signIn()
  const { answers } = fakeService({ [PATH]: () => new Response('', { status: 502 }) })
  const read = async () => Boolean(await api.POSTWALLET())
  const { state } = await openPageWith('pages/module_my/wallet', () => usePageLoad(read))
  await vi.waitFor(() => expect(state.value).toBe('failed'))
  answers[PATH] = {}
  setNetwork('none')
  setNetwork('cellular')
  await vi.waitFor(() => expect(state.value).toBe('ready'), 4000)
})

test('an older answer does not take back what a newer one has put on the page', async () => {
  signIn()
  const answer: ((money: number) => void)[] = []
  fakeService({ [PATH]: () => new Promise((done) => answer.push((money) => done({ data: { money } }))) })
  const money = ref<number>()
  const { state, load } = await openPageWith('pages/module_my/wallet', () =>
    usePageLoad(async () => {
      const reply = await api.POSTWALLET({}, { money: 'number' })
      money.value = reply?.data?.money ?? money.value
      return reply?.data
    }),
  )
  load()
  await settled()
  for (const place of [1, 0]) {
    answer[place](place)
    await settled()
    expect([state.value, money.value]).toEqual(['ready', 1])
  }
})

test('what a reading has asked for besides may come after the page stands', async () => {
  signIn()
  let arrive = () => {}
  fakeService({ [PATH]: () => new Promise<object>((resolve) => (arrive = () => resolve({ data: { money: 1 } }))) })
  const money = ref<number>()
  const readBesides = async () => (money.value = (await api.POSTWALLET({}, { money: 'number' }))?.data?.money)
  const { state } = await openPageWith('pages/module_my/wallet', () =>
    usePageLoad(async () => {
      readBesides()
      return true
    }),
  )
  await settled()
  arrive()
  await settled()
  expect([state.value, money.value]).toEqual(['ready', 1])
})

test('a look at the page that brings nothing does not cost what an earlier one still brings', async () => {
  signIn()
  const { answers } = fakeService({ [PATH]: { data: { money: 1 } } })
  await openPageWith('pages/module_my/wallet', () => usePageLoad(getWallet, { isLive: true }))
  await settled()
  async function look(answer: () => object) {
    answers[PATH] = answer
    await pages.push('pages/module_my/about')
    await pages.back()
    await settled()
  }
  let arrive = () => {}
  await look(() => new Promise<object>((resolve) => (arrive = () => resolve({ data: { money: 2 } }))))
  await look(() => new Response('', { status: 502 }))
  arrive()
  await settled()
  expect(store.wallet.money).toBe(2)
})

test('whoever comes back while a change is on its way waits for it, and then reads what has come of it', async () => {
  signIn()
  const { asked } = fakeService()
  const open = () => openPageWith('pages/module_my/wallet', () => usePageLoad(read, { sends: 'change' }))
  const left = await open()
  let arrive = () => {}
  left.send(() => new Promise<void>((resolve) => (arrive = resolve)))
  const { state } = await open()
  await settled()
  expect([state.value, asked(PATH).length]).toEqual(['sending', 1])
  arrive()
  await settled()
  expect([state.value, asked(PATH).length]).toEqual(['ready', 2])
})
