import { expect, test } from 'vitest'
import { layOut } from './posterText'

test.each([
  ['', ['']],
  ['一二三', ['一二三']],
  ['一\n\n三', ['一', '', '三']],
  ['一\n二\n三四\n五', ['一', '二', '三四…']],
  ['一\n二\n三四五六', ['一', '二', '三四五…']],
  ['一二三四五\n六', ['一二三四', '五']],
  ['一\n二三四五六七\n八', ['一', '二三四五', '六七…']],
  // The letter that opens a line has been counted with the one before.
  ['一二三四五六七八九十', ['一二三四', '五六七八九', '十']],
  ['一二三四五六七八九十甲乙丙丁戊', ['一二三四', '五六七八九', '十甲乙丙…']],
  ['一二三四五六七八九十甲', ['一二三四', '五六七八九', '十甲…']],
  ['一二三四五六七八九十甲乙丙丁', ['一二三四', '五六七八九', '十甲乙丙…']],
])('%j stands on its lines', (text, lines) => {
  expect(layOut(text, 4, () => 1)).toEqual(lines)
})
