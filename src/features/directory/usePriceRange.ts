import { computed, ref } from 'vue'

type Range = [low: number, high: number]

export const pricePresets: { text: string; range: Range }[] = [
  { text: '100-300', range: [100, 300] },
  { text: '300-600', range: [300, 600] },
  { text: '600-800', range: [600, 800] },
  { text: '800-1000', range: [800, 1000] },
  { text: '1000-1500', range: [1000, 1500] },
  { text: '1500以上', range: [1500, 1501] },
]
export const HIGHEST_ON_SLIDER = 600
const HIGHEST = 1500
const NO_LIMIT = '不限'

const write = ([low, high]: Range) => `${low > high ? 0 : low}-${high > HIGHEST ? NO_LIMIT : high}`

export type PriceRange = ReturnType<typeof usePriceRange>

/** Between which prices somebody looks for a listener: one of six ranges, or what they drag. */
export function usePriceRange() {
  const slider = ref<Range>([0, HIGHEST_ON_SLIDER])
  /** Empty while any price will do. */
  const text = ref('')
  const preset = ref<string>()

  return {
    slider,
    preset,
    shown: computed(() => text.value || `0-${NO_LIMIT}`),
    isSet: computed(() => text.value !== ''),

    choose({ text: name, range }: (typeof pricePresets)[number]) {
      preset.value = name
      text.value = write(range)
      // What is dearer than the slider reaches parks it at its end.
      slider.value = range[1] > HIGHEST_ON_SLIDER ? [HIGHEST_ON_SLIDER, HIGHEST_ON_SLIDER] : range
    },

    drag(range: Range) {
      slider.value = range
      preset.value = undefined
      if (range[0] < HIGHEST_ON_SLIDER) text.value = write(range)
    },

    reset() {
      slider.value = [0, HIGHEST_ON_SLIDER]
      preset.value = undefined
      text.value = write(slider.value)
    },

    /** Any price will do again. */
    clear() {
      slider.value = [0, HIGHEST_ON_SLIDER]
      preset.value = undefined
      text.value = ''
    },

    /** As the service reads it. */
    fields() {
      const [start_price, end_price] = text.value ? text.value.split('-') : [0, NO_LIMIT]
      return { price: { start_price, end_price } }
    },
  }
}
