import { expect, test } from 'vitest'
import { FakeAudio, openPageWith } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useVoice } from './useVoice'

test('one voice sounds at a time, a second tap pauses it, and it falls silent with its page', async () => {
  const [first, second] = await openPageWith('pages/utterance/utterance', () => [useVoice(), useVoice()])
  const playing = () => [first.isPlaying(), second.isPlaying()]

  first.toggle('/a.mp3')
  const player = FakeAudio.newest
  player.currentTime = 7
  first.toggle('/a.mp3')
  expect([playing(), player.currentTime]).toEqual([[false, false], 7])
  first.toggle('/a.mp3')
  expect([playing(), player.currentTime]).toEqual([[true, false], 7])

  second.toggle('/b.mp3')
  first.stop()
  expect([playing(), player.src]).toEqual([[false, true], '/b.mp3'])

  player.dispatchEvent(new Event('ended'))
  expect(playing()).toEqual([false, false])
  second.toggle('/b.mp3')
  await pages.push('pages/module_my/about')
  expect([playing(), player.paused]).toEqual([[false, false], true])
})
