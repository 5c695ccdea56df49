/*
 * Checks on a port of two members that calls reach the browser side until `plugIn` names a loader,
 * that plugging in alone loads nothing, and that a failed load does not stick.
 */
import { expect, test, vi } from 'vitest'
import { createPort, plugIn, unavailable } from './port'

interface Lamp {
  isAvailable(): Promise<boolean>
  light(watts: number): Promise<string | undefined>
}

const createLamp = () => createPort<Lamp>({ isAvailable: async () => false, light: unavailable })

test('a port is what a browser has until another side is plugged in, which loads at the first call', async () => {
  const lamp = createLamp()
  // Taken off before anything is plugged in: each call looks the side up anew, so this same
  // function gives undefined first and '5 W' later.
  const { light } = lamp
  expect([await lamp.isAvailable(), await light(5)]).toEqual([false, undefined])

  const load = vi.fn(async () => ({ isAvailable: async () => true, light: async (watts: number) => `${watts} W` }))
  plugIn(lamp, load)
  expect(load).not.toHaveBeenCalled()
  expect([await lamp.isAvailable(), await light(5)]).toEqual([true, '5 W'])
})

test('awaiting a port ends, and a misspelt member is not there', async () => {
  const lamp = createLamp()
  // This load never settles, so awaiting the port would hang if it had a `then`; it has only the
  // names of its browser side.
  plugIn(lamp, () => new Promise(() => {}))
  expect(await lamp).toBe(lamp)
  expect(() => (lamp as unknown as { lihgt(): void }).lihgt()).toThrow(TypeError)
})

test('a side that did not load is told, and loaded again at the next call', async () => {
  const lamp = createLamp()
  const load = vi.fn().mockRejectedValueOnce(new Error('no network'))
  plugIn(lamp, load.mockResolvedValue({ light: async () => 'on' }))
  await expect(lamp.light(5)).rejects.toThrow('no network')
  expect(await lamp.light(5)).toBe('on')
})
