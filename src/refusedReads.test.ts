import { expect, test } from 'vitest'
import { fakeService, lea, openPageWith, settled, signIn } from '@/common/testing'
import { useProfileStep } from '@/features/application/useProfileStep'
import { usePagePhotos } from '@/features/credentials/usePagePhotos'
import { useDesignedPackages } from '@/features/prices/packages/useDesignedPackages'
import { useFixedPackages } from '@/features/prices/packages/useFixedPackages'
import { useServiceSettings } from '@/features/prices/packages/useServiceSettings'
import { callSessions, textSessions } from '@/features/prices/sessions/sessionKinds'
import { useSessionPage } from '@/features/prices/sessions/useSessionPage'
import { useSessionPrices } from '@/features/prices/sessions/useSessionPrices'
import { useMinutePrice } from '@/features/prices/useMinutePrice'
import { useOtherInfo } from '@/features/profile/useOtherInfo'
import { useNote } from '@/features/relations/useNote'
import { useAutoReplies } from '@/features/resting/useAutoReplies'

/** Nothing is told, with a code that the client leaves to the page. */
const refuse = () => fakeService(new Proxy({}, { get: () => ({ code: 406, msg: '暂时无法查看', data: null }) }))

test.each([
  ['pages/module_utterance/note', { fid: 27, mark_id: 903 }, useNote],
  ['pages/module_my/set_server', { type: 'taocan' }, () => useServiceSettings().form],
  ['pages/module_my/set_server', { type: 'mingli' }, () => useServiceSettings().form],
  ['pages/module_my/mainPageBg', {}, () => usePagePhotos().form],
  ['pages/module_my/otheruserinfo', { type: 1 }, () => useOtherInfo().form],
] as const)('%s %j cannot be saved while nobody knows what the service holds', async (path, query, use) => {
  signIn(lea)
  const { sent } = refuse()
  const form = await openPageWith(path, use as () => ReturnType<typeof useNote>, { query })
  await settled(20)
  expect(form.state).toBe('failed')
  // At most the same is read again.
  const asked = () => new Set(sent.map(({ path }) => path)).size
  const before = asked()
  await form.submit()
  await settled(20)
  expect(asked()).toBe(before)
})

test.each([
  ['the price of a minute', () => useMinutePrice({ onTaken() {} }).form],
  ['the prices of single services', () => useSessionPrices().form],
  ['single text services', () => useSessionPage(textSessions).form],
  ['single calls', () => useSessionPage(callSessions).form],
  ['packages of their own', useDesignedPackages],
  ['packages of the service', () => useFixedPackages(() => {}).form],
  ['all packages', () => useServiceSettings().form],
  ['automatic replies', () => useAutoReplies().form],
  ['an application', () => useProfileStep().form],
  ['their family', () => useOtherInfo().form],
] as const)('whoever has never had any can set %s: the service then has nothing to tell', async (_, use) => {
  signIn(lea)
  fakeService(new Proxy({}, { get: () => ({ data: [] }) }))
  const query = { type: 'taocan' }
  const form = await openPageWith('pages/module_my/setPrice', use as () => { state: string }, { query })
  await settled(20)
  expect(form.state).toBe('ready')
})
