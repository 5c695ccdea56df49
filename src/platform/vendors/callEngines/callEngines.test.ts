/*
 * For each of three vendors, checks that the default port has no engine to offer.
 */
import { expect, test } from 'vitest'
import { type CallListeners, callEngines } from '.'

test.each(['netease', 'qiniu', 'tencent'] as const)('a build without the engine of %s says so', async (vendor) => {
  expect(await callEngines.isAvailable(vendor)).toBe(false)
  expect(await callEngines.create(vendor, {}, {} as CallListeners)).toBeUndefined()
})
