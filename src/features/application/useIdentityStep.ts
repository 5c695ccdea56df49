import { watch } from 'vue'
import type { Identity } from '@/common/applicationSteps'
import { setBaseImage } from '@/common/tools/addresses'
import { useForm } from '@/common/use/useForm'
import { usePictures } from '@/common/use/usePictures'
import { showLoading, showToast } from '@/platform/messages'
import { onUnload, usePage } from '@/platform/pages/page'
import { readApplication, readKind } from './status'
import { INCOMPLETE, listOf, stepDrafts, useHandOver } from './steps'
import { usePlaces } from './usePlaces'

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
type PhotoName = (typeof photoNames)[number]
const eachPhoto = <Value>(find: (name: PhotoName) => Value) =>
  Object.fromEntries(photoNames.map((name) => [name, find(name)])) as Record<PhotoName, Value>

/** Who somebody is, with their papers. Nothing is sent here but the photos. */
export function useIdentityStep() {
  const page = usePage<'pages/module_my/appay_c'>()
  const type = readKind(page.query.type)
  const handOver = useHandOver('appay_c_info')
  const photos = eachPhoto(() => usePictures(1, setBaseImage))
  tellUploads(() => photoNames.flatMap((name) => photos[name].tiles.uploads))

  const form = useForm({
    fields: {
      sex: 0,
      idcard_name: '',
      birthday: '',
      idcard_number: '',
      province: '',
      address: '',
      ...eachPhoto((name) => photos[name].paths),
    },
    draft: stepDrafts.identity,
    isStep: true,
    tellsUploads: true,
    async read() {
      const application = await readApplication(Sent)
      if (!application?.sent) return application && {}
      const { sent } = application
      return { ...sent, ...eachPhoto((name) => listOf(sent[name])) }
    },
    checks: (fields) =>
      (Object.keys(Sent) as (keyof Identity)[]).map((name) => {
        const value = fields[name]
        return [Array.isArray(value) ? value.length : value, name, INCOMPLETE]
      }),
    async send(fields) {
      handOver({ ...fields, ...eachPhoto((name) => fields[name][0]) })
      return { code: 1, msg: '', data: {} }
    },
    onTaken: () => page.push('pages/module_my/appay_d', { type }),
  })

  return { form, photos, places: usePlaces(form.fields) }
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
