import { expect, test, vi } from 'vitest'
import { fakeService, openPageWith, settled, signIn } from '@/common/testing'
import { $user } from '@/common/user'
import { setForeground } from '@/platform/app'
import { dialog, dismissDialog } from '@/platform/messages'
import { pages, systemBack } from '@/platform/pages/stack'
import { useSleepAudio } from './useSleepAudio'

const LIST = 'index/AudioLink/getPageList'
const STATUS = 'user/Teen/getStatus'

const track = (id: number) => ({ id, img: '', title: '', author: '', reading: 0 })
const tracks = (from: number, length: number) => Array.from({ length }, (_, at) => track(from + at))

async function open(answers: Parameters<typeof fakeService>[0] = {}) {
  const Classification = [1, 2].map((id) => ({ id, name: `${id}` }))
  const { asked } = fakeService({ 'index/AudioLink/getAudiOne': { data: { Classification } }, ...answers })
  const page = await openPageWith('pages/module_home/sleepaudi', useSleepAudio, { query: { id: 1, curr: 0 } })
  await vi.waitFor(() => expect(page.categories.value.length).toBe(2))
  return { ...page, asked }
}

test('a full page may have a next one, a shorter one ends the list', async () => {
  const { tracks: shown, asked } = await open({
    [LIST]: ({ fields }) => ({ data: { list: fields.page ? tracks(11, 3) : tracks(1, 10), count: 13 } }),
  })
  expect(shown.state).toBe('ready')
  await shown.more()
  expect([shown.items.length, shown.state]).toEqual([13, 'end'])
  expect(asked(LIST)).toEqual([0, 1].map((page) => ({ cid: '1', page, show: 10 })))
  expect(asked(STATUS)).toEqual([])
})

test('a late list of the last category does not fill the new one', async () => {
  const answers: Record<string, () => void> = {}
  const page = await openPageWith('pages/module_home/sleepaudi', useSleepAudio, { query: { id: 1, curr: 0 } })
  fakeService({
    [LIST]: ({ fields: { cid } }) =>
      new Promise((done) => {
        answers[cid] = () => done({ data: { list: [track(cid * 100)] } })
      }),
  })
  page.categories.value = [1, 2, 3].map((id) => ({ id, name: '' }))
  page.choose(1)
  page.choose(2)
  answers[3]()
  await vi.waitFor(() => expect(page.tracks.items.map(({ id }) => id)).toEqual([300]))
  answers[2]()
  await settled()
  expect(page.tracks.items.map(({ id }) => id)).toEqual([300])
})

test('sounds play for somebody of whose teenage mode the service has no record', async () => {
  signIn()
  const { play } = await open({ [STATUS]: { data: [] } })
  await play(track(1))
  expect(pages.top?.path).toBe('pages/module_home/audiplay')
})

test('in teenage mode nothing plays and the arrow leads nowhere, until the account has left', async () => {
  signIn()
  const { isTeenMode, play } = await open({ [STATUS]: { data: { status: 1 } } })
  await vi.waitFor(() => expect(isTeenMode.value).toBe(true))
  await play(track(1))
  expect(dialog.value).toMatchObject({ content: '青少年模式下无法使用该功能', confirmText: '知道了' })
  dismissDialog()
  systemBack()
  await settled(50)
  expect(pages.top?.path).toBe('pages/module_home/sleepaudi')

  $user.token = ''
  setForeground(false)
  setForeground(true)
  expect(isTeenMode.value).toBe(false)
})
