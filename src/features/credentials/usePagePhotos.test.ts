import { expect, test, vi } from 'vitest'
import { fakeService, openPageWith, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { cropPicture } from '@/platform/device/crop'
import { useIntroduction } from './useIntroduction'
import { usePagePhotos } from './usePagePhotos'

vi.mock('@/platform/device/crop')

const PROFILE = 'user/UserInformation/getUserInfoV3'
const SAVE = 'teacher/Setup/updateBackgroundImg'

async function open(photos: string[]) {
  signIn()
  $user.userinfo.headimg = '/head.png'
  const background_img = photos.map((src) => ({ src, path: src }))
  const service = fakeService({
    [PROFILE]: { data: { background_img } },
    'system/Upload/base64': { data: { url: '/new.jpg' } },
  })
  const own = await openPageWith('pages/module_my/mainPageBg', usePagePhotos)
  await settled()
  return { own, ...service }
}
const shown = ({ places }: ReturnType<typeof usePagePhotos>) => places.map(({ uploads }) => uploads[0]?.path ?? '')

test.each([
  [[], ['/head.png', '', '', '', '', '']],
  [
    ['/a', '/b'],
    ['/a', '/b', '', '', '', ''],
  ],
  [
    ['/1', '/2', '/3', '/4', '/5', '/6', '/7'],
    ['/1', '/2', '/3', '/4', '/5', '/6', '/7'],
  ],
])('of %j all are shown, in at least six places', async (photos, places) => {
  expect(shown((await open(photos)).own)).toEqual(places)
})

test('a photo that goes leaves its place empty, and what is sent has neither gaps nor the head', async () => {
  const { own, asked } = await open(['/head.png', '/a', '/b', '/c'])
  own.places[2].remove(own.places[2].uploads[0])
  own.remove()
  expect(shown(own)).toEqual(['/head.png', '/a', '', '/c', '', ''])

  vi.mocked(cropPicture).mockResolvedValue('data:image/jpeg;base64,AA')
  await own.places[4].add(['blob:1'])
  await own.form.submit()
  expect(told()).toBe('图片上传中，请稍后保存')
  await settled()
  own.form.submit()
  await settled()
  const kept = ['/a', '/c'].map((src) => ({ src, path: src }))
  expect(asked(SAVE)).toEqual([
    { pic_list: [...kept, { src: '/new.jpg', path: '/new.jpg', is_upload: true }], flag: 1 },
  ])
})

const photosForm = () => usePagePhotos().form
const introductionForm = () => useIntroduction().form
test.each([
  ['photos that the service has not told of', { sex: 2 }, photosForm, 'failed'],
  ['no photos yet', { background_img: null }, photosForm, 'ready'],
  ['proofs that the service has not told of', { introduction: '我在' }, introductionForm, 'failed'],
  ['no proofs yet', { introduction: '我在', proof_img: null }, introductionForm, 'ready'],
])('with %s the form is there only if nothing can be lost by it', async (_, data, use, state) => {
  signIn()
  fakeService({ [PROFILE]: { data } })
  const form = await openPageWith('pages/module_my/mainPageBg', use as () => { state: string })
  await settled()
  expect(form.state).toBe(state)
})
