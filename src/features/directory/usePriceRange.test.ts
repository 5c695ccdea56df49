import { expect, test } from 'vitest'
import { pricePresets, usePriceRange } from './usePriceRange'

test('a range is chosen or dragged; what is dearer than the slider reaches is sent all the same', () => {
  const price = usePriceRange()
  const sent = () => Object.values(price.fields().price)
  expect([sent(), price.isSet.value]).toEqual([[0, '不限'], false])

  price.choose(pricePresets[5])
  expect([sent(), price.slider.value, price.preset.value]).toEqual([['1500', '不限'], [600, 600], '1500以上'])
  price.drag([600, 600])
  expect(sent()).toEqual(['1500', '不限'])
  price.drag([120, 340])
  expect([sent(), price.preset.value]).toEqual([['120', '340'], undefined])
  price.reset()
  expect(price.shown.value).toBe('0-600')
  price.clear()
  expect([sent(), price.isSet.value]).toEqual([[0, '不限'], false])
})
