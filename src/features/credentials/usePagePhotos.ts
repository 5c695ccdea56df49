import { computed, reactive, shallowRef } from 'vue'
import { api } from '@/common/api'
import { closeAtBack } from '@/common/use/closeAtBack'
import { leavePage } from '@/common/use/leavePage'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import type { Upload, Uploads } from '@/common/use/useUploads'
import { $user } from '@/common/user'
import { readProfile } from '@/features/profile/profile'
import { showToast } from '@/platform/messages'
import { toTiles, usePhotoPlaces } from './usePhotoPlaces'

const LEAST_PLACES = 6

/** The pictures at the top of a listener's page: the head first, which is changed with the profile. */
export function usePagePhotos() {
  const photos = usePhotoPlaces()
  const leaveLater = useLeaveLater()
  /** As the service has them. */
  let held: { src: string; path: string }[] = []

  const form = useForm({
    fields: { photos },
    draft: 'pagePhotos',
    subject: '风采照片',
    tellsUploads: true,
    async read() {
      const kept = (await readProfile())?.background_img
      if (!kept) return
      held = kept.filter(({ src }) => src)
      const sources = held.length ? held.map(({ src }) => src) : [$user.userinfo.headimg || null]
      const empty = Array.from({ length: Math.max(0, LEAST_PLACES - sources.length) }, () => null)
      return { photos: [...sources, ...empty] }
    },
    checks: ({ photos }) => [[photos.some(Boolean), 'photos', '请上传风采照片图']],
    send: ({ photos }) =>
      api.GETTEACHERBACKGROUNDIMG({
        pic_list: photos
          .filter((src) => src !== null)
          .slice(1)
          .map((src) => held.find((photo) => photo.src === src) ?? { src, path: src, is_upload: true }),
        flag: 1,
      }),
    async onTaken() {
      showToast('保存成功', { icon: 'success' })
      await leaveLater(leavePage, 1500)
    },
  })

  /** The photo that the listener is asked about before it is removed. */
  const doomed = shallowRef<{ place: Uploads; upload: Upload }>()
  closeAtBack(doomed, undefined)

  return reactive({
    form,
    doomed,
    places: computed(() =>
      photos.places.map((place) => toTiles(place, (upload) => (doomed.value = { place, upload }))),
    ),
    /** All that can be seen. */
    gallery: computed(() =>
      photos.places.flatMap(({ uploads }) =>
        uploads.flatMap(({ preview, state }) => (state === 'failed' ? [] : preview)),
      ),
    ),
    remove() {
      doomed.value?.place.remove(doomed.value.upload)
      doomed.value = undefined
    },
  })
}
