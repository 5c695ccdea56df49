import { expect, test } from 'vitest'
import { fakeService, openPageWith, settled, signIn, told } from '@/common/testing'
import { readDate, yearsSince } from './certificateDate'
import { useCertificates } from './useCertificates'

const SAVE = 'teacher/Setup/updateSkillTitle'
const PROFILE = 'user/UserInformation/getUserInfoV3'
const own = { id: 15, title: '深夜陪伴师', index: 14, is_auth: 1 }
const preset = (title: string) => ({ id: 1, title, index: 0, is_auth: 0 })
const profile = {
  skill_title: [preset('心理学硕士'), own],
  certificatel: {
    img: [{ url: '/a.jpg' }, { url: '/b.jpg' }],
    source_img: [{ url: 'https://pictures.example/c.jpg', path: '/c.jpg', size: 7 }],
  },
  certificate_time: '2019-03-31',
}

async function open(data: object = profile) {
  signIn()
  const service = fakeService({ [PROFILE]: { data } })
  const page = await openPageWith('pages/module_my/title_certificate', useCertificates)
  await settled()
  return { ...page, ...service }
}

test('titles go out as chosen and pictures as they came; a day that the month lacks has to be chosen again', async () => {
  const { form, editor, dates, asked } = await open()
  editor.toggle('职业规划师')
  editor.toggle('心理咨询师')
  editor.toggle('心理学硕士')
  editor.toggle('心理咨询师')
  dates.open('month')
  dates.confirm('2')
  await form.submit()
  expect([told(), asked(SAVE)]).toEqual(['从业时长未填写！', []])

  dates.open('day')
  expect(dates.choices).toHaveLength(28)
  dates.confirm('5')
  await form.submit()
  const [saved] = asked(SAVE) as [{ skill_title: { title: string }[] }]
  expect(saved.skill_title.map(({ title }) => title)).toEqual(['深夜陪伴师', '职业规划师', '心理咨询师'])
  expect(saved).toMatchObject({
    certificate: [{ path: '/a.jpg' }, { path: '/b.jpg' }],
    certificate_source: profile.certificatel.source_img,
    certificate_time: '2019-02-05',
    flag: 1,
  })
})

test.each([
  ['nothing but the date', [], 0],
  ['one copy gone', ['copies'], 0],
  ['one gone from both', ['copies', 'sources'], 1],
] as const)('%s: a review or not', async (_, removed, flag) => {
  const { source_img } = profile.certificatel
  const { form, editor, asked } = await open({
    ...profile,
    certificatel: { ...profile.certificatel, source_img: [...source_img, { url: '/d.jpg' }] },
  })
  for (const list of removed) editor[list].remove(editor[list].uploads[0])
  await form.submit()
  expect(asked(SAVE)).toMatchObject([{ flag }])
})

test('one more title than may be chosen stands there when it is one’s own, and so does one that is no longer offered; a title of the same name is refused', async () => {
  const { editor } = await open({
    ...profile,
    skill_title: [...['情感咨询师', '心理咨询师', '职业规划师', '心理学本科'].map(preset), own],
  })
  const chosen = () => editor.titles.filter(({ title }) => editor.isChosen(title)).map(({ title }) => title)
  expect(chosen()).toEqual(['职业规划师', '心理咨询师', '情感咨询师', '深夜陪伴师'])
  editor.name = '深夜陪伴师'
  editor.add()
  expect(told()).toBe('输入的技能已存在，请重新输入')
})

test.each([
  [0, 1],
  [2, 1],
  [5, 4],
  [25, 24],
])('a certificate of %i years ago means %i years of practice', (ago, years) => {
  expect(yearsSince({ year: String(new Date().getFullYear() - ago), month: '', day: '' })).toBe(years)
})

test('of a date that is damaged stands what can be read', () => {
  expect(['2019-03-05', '2019-3', '2019-xx-05', 'null', undefined].map(readDate)).toEqual([
    { year: '2019', month: '03', day: '05' },
    { year: '2019', month: '3', day: '' },
    { year: '2019', month: '', day: '' },
    { year: '', month: '', day: '' },
    { year: '', month: '', day: '' },
  ])
})
