import { expect, test, vi } from 'vitest'
import { FakeAudio, fakeService, openPageWith } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useAudio } from './useAudio'
import { useTrack } from './useTrack'

let sound: FakeAudio

async function open() {
  const data = { title: '雨', picture: '/rain.png', link: 'https://velqa.example/rain.mp3' }
  const { asked } = fakeService({ 'index/AudioLink/getAudioDetail': { data } })
  const use = () => {
    const track = useTrack()
    return { ...track, ...useAudio(track.sound, track.countEnd) }
  }
  const page = await openPageWith('pages/module_home/audiplay', use, { query: { id: 101 } })
  sound = FakeAudio.newest
  await vi.waitFor(() => expect([sound.src, sound.paused]).toEqual([data.link, false]))
  const counted = () => asked('index/AudioLink/updateReading').map(({ id }) => id)
  return { ...page, counted }
}

test('a sound repeats and every play is counted, until the page closes', async () => {
  const { counted, elapsed, duration } = await open()
  expect(counted()).toEqual(['101'])
  sound.moveTo(61.7)
  expect([elapsed.value, duration.value]).toEqual(['01:01', '03:03'])

  sound.dispatchEvent(new Event('ended'))
  await vi.waitFor(() => expect([sound.currentTime, elapsed.value]).toEqual([0, '00:00']))
  expect([sound.paused, counted()]).toEqual([false, ['101', '101']])

  await pages.back()
  expect([sound.paused, sound.src]).toEqual([true, ''])
})

test('the display waits for the finger on the slider; a paused sound goes on from there', async () => {
  const { isPlaying, toggle, drag, drop, seek, elapsed } = await open()
  toggle()
  expect([isPlaying.value, sound.paused]).toEqual([false, true])
  drag()
  sound.moveTo(20)
  expect(elapsed.value).toBe('00:00')
  drop()
  sound.moveTo(21)
  expect(elapsed.value).toBe('00:21')
  drag()
  seek(90)
  expect([elapsed.value, sound.currentTime, sound.paused]).toEqual(['01:30', 90, false])
})

test('a sound that broke off is fetched anew', async () => {
  const { isPlaying, toggle } = await open()
  sound.pause()
  sound.dispatchEvent(new Event('error'))
  expect(isPlaying.value).toBe(false)
  sound.src = ''
  toggle()
  expect([sound.src, sound.paused]).toEqual(['https://velqa.example/rain.mp3', false])
})
