import { expect, test } from 'vitest'
import { fakeService, openPageWith, settled, signIn, told } from '@/common/testing'
import { useSignatures } from './useSignatures'

const LIST = 'teacher/Voice/getInfo'

test('recordings whose deletion got no answer are gone all the same', async () => {
  signIn()
  const entries = [1, 2].map((id) => ({ id, src: `/${id}.mp3` }))
  const { answers } = fakeService({ [LIST]: { data: { list: entries } } })
  answers['teacher/Voice/batch_delete'] = () => {
    answers[LIST] = { data: { list: [entries[1]] } }
    return Response.error()
  }
  const own = await openPageWith('pages/module_my/voice', useSignatures)
  await settled()
  own.manage(true)
  own.tap(entries[0] as (typeof own.list)[number])
  own.askToRemove()
  await own.remove()
  expect([own.list.length, own.isAsking, told()]).toEqual([1, false, '删除成功'])
})

test('people hear the recording that was chosen last, whatever was asked for before', async () => {
  signIn()
  const list = [1, 2].map((id) => ({ id, src: `/${id}.mp3` }))
  const withChoice = (voice_id: number) => ({ data: { list, voice_id } })
  const { answers } = fakeService({ [LIST]: withChoice(1) })
  answers['teacher/Voice/switchVoice'] = () => {
    answers[LIST] = withChoice(2)
    return {}
  }
  const own = await openPageWith('pages/module_my/voice', useSignatures)
  await settled()
  let arrive = () => {}
  answers[LIST] = () => new Promise<object>((resolve) => (arrive = () => resolve(withChoice(1))))
  const reading = own.load()
  await own.tap(own.list[1])
  arrive()
  await reading
  expect(own.currentId).toBe(2)
})
