import { computed, reactive, ref, watch } from 'vue'
import type { Identity } from '@/common/applicationSteps'
import { setBaseImage } from '@/common/tools/addresses'
import { useForm } from '@/common/use/useForm'
import { usePictures } from '@/common/use/usePictures'
import { origins, residences } from '@/features/profile/places'
import { showLoading, showToast } from '@/platform/messages'
import { onUnload, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { readApplication, readKind } from './status'
import { INCOMPLETE, stepDrafts, useHandOver } from './steps'

/** In the order of the page: what is missing is told from the top. */
const Sent = {
  idcard_name: 'text',
  idcard_number: 'text',
  sex: 'count',
  birthday: 'text',
  province: 'text',
  address: 'text',
  idcard_img_0: 'text',
  idcard_img_1: 'text',
  idcard_user_img: 'text',
  idcard_user_img1: 'text',
} as const
const photoNames = ['idcard_img_0', 'idcard_img_1', 'idcard_user_img', 'idcard_user_img1'] as const

/** Who somebody is, with their papers. Nothing is sent here but the photos. */
export function useIdentityStep() {
  const type = readKind(usePage().query.type)
  const handOver = useHandOver('appay_c_info')
  const photo = () => usePictures(1, setBaseImage)
  const photos = { idcard_img_0: photo(), idcard_img_1: photo(), idcard_user_img: photo(), idcard_user_img1: photo() }
  tellUploads(() => photoNames.flatMap((name) => photos[name].tiles.uploads))

  const form = useForm({
    fields: {
      sex: 0,
      idcard_name: '',
      birthday: '',
      idcard_number: '',
      province: '',
      address: '',
      idcard_img_0: photos.idcard_img_0.paths,
      idcard_img_1: photos.idcard_img_1.paths,
      idcard_user_img: photos.idcard_user_img.paths,
      idcard_user_img1: photos.idcard_user_img1.paths,
    },
    draft: stepDrafts.identity,
    isStep: true,
    tellsUploads: true,
    async read() {
      const application = await readApplication(Sent)
      if (!application?.sent) return application && {}
      const { sent } = application
      const listOf = (path: string) => (path ? [path] : [])
      return {
        ...sent,
        idcard_img_0: listOf(sent.idcard_img_0),
        idcard_img_1: listOf(sent.idcard_img_1),
        idcard_user_img: listOf(sent.idcard_user_img),
        idcard_user_img1: listOf(sent.idcard_user_img1),
      }
    },
    checks: (fields) =>
      (Object.keys(Sent) as (keyof Identity)[]).map((name) => {
        const value = fields[name]
        return [Array.isArray(value) ? value.length : value, name, INCOMPLETE]
      }),
    async send({ idcard_img_0, idcard_img_1, idcard_user_img, idcard_user_img1, ...told }) {
      handOver({
        ...told,
        idcard_img_0: idcard_img_0[0],
        idcard_img_1: idcard_img_1[0],
        idcard_user_img: idcard_user_img[0],
        idcard_user_img1: idcard_user_img1[0],
      })
      return { code: 1, msg: '', data: {} }
    },
    onTaken: () => pages.push('pages/module_my/appay_d', { type }),
  })

  return { form, photos, places: usePlaces(form.fields) }
}

/** Native place and residence share one mark, which only a tap sets. Without it "确认" empties the field. */
function usePlaces(fields: { province: string; address: string }) {
  const purpose = ref<'province' | 'address'>('province')
  const isOpen = ref(false)
  const marked = ref(-1)
  const choices = computed(() => (purpose.value === 'province' ? origins : residences))

  return reactive({
    isOpen,
    choices,
    title: computed(() => (purpose.value === 'province' ? '籍贯' : '居住地')),
    marked: computed(() => choices.value[marked.value]),

    open(kind: 'province' | 'address') {
      purpose.value = kind
      isOpen.value = true
    },
    mark(place: string) {
      marked.value = choices.value.indexOf(place)
    },
    confirm(place = '') {
      fields[purpose.value] = place
      isOpen.value = false
    },
  })
}

/** While photos are on their way, and once they have arrived. Meanwhile the rest can be filled in: a weak network takes long. */
function tellUploads(read: () => { state: string }[]) {
  const count = (wanted: string) => read().filter(({ state }) => state === wanted).length
  let stopWaiting = () => {}
  let before = 0
  watch(
    () => count('running') > 0,
    (isRunning) => {
      stopWaiting()
      if (isRunning) {
        before = count('done')
        stopWaiting = showLoading('上传中')
      } else if (!count('failed') && count('done') > before) showToast('上传成功', { icon: 'success' })
    },
  )
  onUnload(() => stopWaiting())
}
