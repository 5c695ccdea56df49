// @vitest-environment node
import { expect, test } from 'vitest'
import { addBanners } from '../banners'
import { ask } from '../testing'
import { done, type Subject } from './subject'
import type { World } from './world'

// Each case repeats a name that another subject already uses, once as a path, once as a table and
// once as a control.
test('what two subjects write under one name ends the start', () => {
  const cases: [string, Subject][] = [
    ['user/Bill/purse', { paths: { 'user/Bill/purse': () => done() } }],
    ['people', { tables: () => ({ people: {} }) }],
    ['scene', { controls: { scene: () => ({}) } }],
  ]
  for (const [name, vip] of cases) expect(() => ask('', { vip }), name).toThrow(`${name} is written twice: in service/`)
})

test('several subjects add to one scene, on top of every cast', () => {
  const add = (title: string) => (world: World) => addBanners(world, 99, title)
  const more: Record<string, Subject> = {
    posts: { scenes: { busy: add('b') } },
    fans: { cast: add('a'), scenes: { busy: add('c') } },
  }
  // `fans` stands after `posts`, yet its 'a' comes first: every cast runs before any scene is
  // added. 'b' and 'c' then follow the order of the subjects.
  expect([ask('', more), ask('busy', more)].map(({ world }) => world.banners[99])).toEqual([['a'], ['a', 'b', 'c']])
  expect(() => ask('busy')).toThrow('busy')
})
