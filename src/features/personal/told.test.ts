import { expect, test } from 'vitest'
import { h } from 'vue'
import { FakeAudio, openPageWith } from '@/common/testing'
import ToldAnswer from './ToldAnswer.vue'

const ADDRESS = 'https://images.velqa.test/upload/a.mp3'
const post = { help_id: 1, conten: '睡不着', title: '情绪', commentsnum: 1, create_time: '', headimg: '', nickname: '' }

test.each(['upload/a.mp3', '/upload/a.mp3', ADDRESS])('a voice that lies at %s is heard', async (conten2) => {
  const answer = { ...post, comments_id: 2, type2: 2, conten2, time: 5000 }
  await openPageWith('pages/module_my/answer', () => {}, { draw: () => h(ToldAnswer, { answer }) })
  document.querySelector<HTMLElement>('article .voice')?.click()
  expect(FakeAudio.newest.src).toBe(ADDRESS)
})
