// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

const photo = '/uploads/img/1.jpg'
const record = {
  id: '',
  identity: 1,
  sex: 2,
  idcard_name: '安然',
  idcard_number: '1101',
  birthday: '1990年05月01日',
  province: '北京人',
  address: '上海',
  city: '已婚有孩',
  headimg: photo,
  idcard_img_0: photo,
  idcard_img_1: photo,
  idcard_user_img: photo,
  idcard_user_img1: photo,
  introduction: '慢慢说，我在。',
}
const tags = [
  { id: 4, name: '情绪压力', is_system: 0, children: [{ id: 402, name: '失眠', is_system: 0 }] },
  { id: 10, name: '夜班', is_system: 1, children: [] },
]
const STATUS = 'user/UserApplys/getApplyStatusV2'
const CREATE = 'user/UserApplys/createTeacherApplys'
const UPDATE = 'user/UserApplys/updateV3'

test('one application a person: refused with a reason, corrected, and accepted into the directory', () => {
  const service = ask()
  const sent = { list: [record], tags, skill_title: [] }
  expect(service(16, CREATE, { ...sent, list: [{ ...record, headimg: 'blob:1' }] })).toMatchObject({ code: 0 })
  expect(service(16, CREATE, sent)).toMatchObject({ code: 1 })
  expect(service(16, CREATE, sent)).toMatchObject({ code: 0 })
  const { apply_id: id, ...statuses } = service(16, STATUS).data
  expect(statuses).toEqual({ listen_status: 0, consult_status: -1 })

  service.control('review', { kind: 'application', id: 16, result: 2, msg: '照片不清晰' })
  expect(service.world.notices.at(-1)).toMatchObject({ to: 16, text: expect.stringContaining('照片不清晰') })
  expect(service(16, 'user/UserApplys/detailV3', { id }).data).toMatchObject({ idcard_name: '安然', id, tags })
  expect(service(16, CREATE, sent)).toMatchObject({ code: 0 })
  expect(service(16, UPDATE, { ...sent, list: [{ ...record, id }] })).toMatchObject({ code: 1 })

  service.control('review', { kind: 'application', id: 16, result: 1 })
  const found = service(15, 'user/User/getV3TeacherList', { tag: '402', page: 0 }).data
  expect(found).toContainEqual(
    expect.objectContaining({ id: 16, picture: photo, tags: [{ name: '失眠' }, { name: '夜班' }] }),
  )
})
