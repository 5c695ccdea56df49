import { computed, reactive, ref } from 'vue'
import { type Shaped, shape } from '@/common/api/shape'
import type { Title } from '@/common/applicationSteps'
import { PictureEntry, toEntries, toPaths, usePictures } from '@/common/use/usePictures'
import { showToast } from '@/platform/messages'
import { presets } from './presets'

const MOST = 3
const MOST_PICTURES = 9
export const LONGEST_TITLE = 15

/** What the service keeps, on the way into the form. */
export const KeptTitles = shape([{ id: 'count', title: 'text!', index: 'count', is_auth: 'count' }])
export const KeptPictures = shape({ img: [PictureEntry], source_img: [PictureEntry] })
interface Kept {
  titles?: Shaped<typeof KeptTitles>
  pictures?: Shaped<typeof KeptPictures>
}

/**
 * What somebody may call themselves, with the papers that prove it: the copies that people see, and the sources for
 * whoever reviews them. `TitleEditor.vue` draws it; `fields` belong to the form.
 */
export function useTitles() {
  /** Titles are known by their words alone. */
  const chosen = ref<string[]>([])
  /** What somebody has added, now or earlier, and what they hold that is no longer offered. */
  const own = ref<Title[]>([])
  const copies = usePictures(MOST_PICTURES)
  const sources = usePictures(MOST_PICTURES)
  /** The sources as the service sent them, to be sent back unchanged. */
  const known = new Map<string, PictureEntry>()
  const name = ref('')

  const titles = computed(() => [...presets, ...own.value])

  return {
    fields: { chosen, own, copies: copies.paths, sources: sources.paths },

    /** For the form's `read`. */
    fill({ titles: kept = [], pictures: { img = [], source_img = [] } = {} }: Kept) {
      for (const entry of source_img) for (const path of toPaths([entry])) known.set(path, entry)
      const taken: string[] = []
      // Titles that the person has added are always chosen; the service's only up to the limit.
      for (const { title, is_auth } of kept) if (is_auth || taken.length < MOST) taken.push(title)
      return {
        chosen: taken,
        own: kept
          .filter(({ title }) => presets.every((preset) => preset.title !== title))
          .map((title) => ({ ...title, active: true })),
        copies: toPaths(img),
        sources: toPaths(source_img),
      }
    },

    /** As the service takes them, in the order of choosing. */
    read: () => ({
      skill: chosen.value.flatMap((text) => {
        const title = titles.value.find((one) => one.title === text)
        return title ? [{ ...title, active: true }] : []
      }),
      certificate: toEntries(copies.paths.value),
      certificate_source: toEntries(sources.paths.value).map((entry) => known.get(entry.path) ?? entry),
    }),

    editor: reactive({
      titles,
      name,
      copies: copies.tiles,
      sources: sources.tiles,
      isChosen: (title: string) => chosen.value.includes(title),

      toggle(title: string) {
        if (chosen.value.includes(title)) chosen.value = chosen.value.filter((one) => one !== title)
        else if (chosen.value.length < MOST) chosen.value = [...chosen.value, title]
      },
      add() {
        const title = name.value.trim()
        if (!title) return showToast('请输入您的技能名称')
        if (titles.value.some((one) => one.title === title)) return showToast('输入的技能已存在，请重新输入')
        const { length } = titles.value
        own.value = [...own.value, { id: length + 1, title, index: length, is_auth: 1, active: false }]
        name.value = ''
      },
    }),
  }
}
