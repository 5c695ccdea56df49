import { expect, test } from 'vitest'
import { pageAddress, parseAddress } from './address'

test.each([
  ['/pages/a?x=1&y=two', 'pages/a', { x: '1', y: 'two' }],
  ['/pages/a?url=https://b.c/?d=e&f', 'pages/a', { url: 'https://b.c/?d=e', f: '' }],
  ['/pages/a?text=50%2525&bad=50%', 'pages/a', { text: '50%25', bad: '50%' }],
  ['pages/a?', 'pages/a', {}],
])('reads %s', (url, path, query) => {
  expect(parseAddress(url)).toEqual({ path, query })
})

test('every value arrives whole', () => {
  const query = { text: '小 & = # % + ? 50%25 "\n', link: '/pages/b?c=d&e=f#g', number: 7, none: undefined }
  expect(parseAddress(pageAddress('/pages/a?first=1', query)).query).toEqual({
    first: '1',
    text: query.text,
    link: query.link,
    number: '7',
  })
})
