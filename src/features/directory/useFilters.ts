import { computed, ref, shallowRef } from 'vue'
import { $store } from '@/common/store'
import { storage } from '@/platform/storage'
import { chipTexts, type FilterTables, type SortEntry, TOPIC_CHIP, usualTables } from './filterTables'
import { startForm } from './form'

interface Options {
  tables?: FilterTables
  /** The kind of talk that the directory is about, whatever else is chosen. */
  confide?: string
  /** Asks for the list anew: by the whole form, or only in the order of the sort menu. */
  search(by: 'form' | 'sort'): void
}

/** Sort menu, quick chips, field filter and screen panel of a directory, and the form that they write. */
export function useFilters({ tables = usualTables, confide, search }: Options) {
  const { sorts, groups: screenGroups } = tables
  const form = ref(blankForm())
  /** The chosen value of each group by its code. */
  const selected = ref<Record<string, string | number | undefined>>({})
  const chip = ref(-1)
  /** The entry that the sort menu shows as chosen. */
  const sort = shallowRef(sorts[0])
  /** Where prices are hidden, so is the filter by kinds of services. */
  const groups = computed(() => screenGroups.filter(({ code }) => code !== 'confide' || !$store.hide_payment_ios))

  function blankForm() {
    return confide ? { ...startForm(), confide } : startForm()
  }

  /** Everything in the panel back to the start. The list stays until the next search. */
  function resetScreen() {
    selected.value = Object.fromEntries(
      screenGroups.map(({ code, options, isOptional }) => [code, isOptional ? undefined : options[0].val]),
    )
    sort.value = sorts[0]
    form.value = blankForm()
  }

  /** Another page, such as the home tab, may have left filters for this directory. */
  function applyPreset() {
    const preset = storage.get('utterance_url_param')
    if (!preset || typeof preset !== 'object') return
    storage.remove('utterance_url_param')
    resetScreen()
    for (const [code, text] of Object.entries(preset)) {
      const value = screenGroups.find((group) => group.code === code)?.options.find((one) => one.text === text)?.val
      selected.value[code] = value
      if (value !== undefined) write({ [code]: value })
    }
  }

  function write(values: Record<string, string | number>) {
    Object.assign(form.value, values, 'label' in values && { title: values.label })
  }

  return {
    form,
    selected,
    chip,
    sort,
    sorts,
    groups,
    resetScreen,

    startFilters() {
      resetScreen()
      chip.value = -1
      if (confide) selected.value.confide = confide
      applyPreset()
    },

    toggleChip(index: number) {
      chip.value = chip.value === index ? -1 : index
      const text = chip.value < 0 ? '' : chipTexts[index]
      const isTopic = index === TOPIC_CHIP
      Object.assign(form.value, isTopic ? { label: text, other: '', tag: 1 } : { label: '', other: text, tag: '' })
      sort.value = sorts[0]
      search('form')
    },

    chooseSort(entry: SortEntry) {
      sort.value = entry
      chip.value = -1
      search('sort')
    },

    chooseOption(code: string, value: string | number) {
      selected.value[code] = value
    },

    /** What the panel shows, the topic included, becomes the form. */
    searchScreen() {
      const chosen = groups.value.map(({ code }) => [code, selected.value[code]]).filter(([, val]) => val !== undefined)
      write(Object.fromEntries(chosen))
      chip.value = -1
      search('form')
    },

    /** Opening the panel of fields drops the earlier choice from the next search. */
    resetFields() {
      form.value.tag = ''
    },

    confirmFields(ids: string) {
      form.value.tag = ids
      sort.value = sorts[0]
      search('form')
    },
  }
}
