import { beforeEach, expect, test, vi } from 'vitest'
import { pages } from '@/platform/pages/stack'
import { openPageWith } from './testPage'
import { useVoice } from './useVoice'

/** Sounds at once and for ever. */
class FakeAudio extends EventTarget {
  src = ''
  paused = true
  readyState = 4
  currentTime = 0
  async play() {
    this.paused = false
    this.dispatchEvent(new Event('playing'))
  }
  pause() {
    if (this.paused) return
    this.paused = true
    this.dispatchEvent(new Event('pause'))
  }
}

let player: FakeAudio
beforeEach(() => {
  vi.stubGlobal('Audio', function create() {
    player = new FakeAudio()
    return player
  })
})

test('one voice sounds at a time, a second tap pauses it, and it falls silent with its page', async () => {
  const [first, second] = await openPageWith('pages/utterance/utterance', () => [useVoice(), useVoice()])
  const playing = () => [first.isPlaying(), second.isPlaying()]

  first.toggle('/a.mp3')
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
