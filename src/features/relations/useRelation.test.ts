import { expect, test } from 'vitest'
import { reactive } from 'vue'
import { fakeService, lea, openPageWith, signIn, told } from '@/common/testing'
import { type Relation, useRelation } from './useRelation'

const FAILED = { code: 0, msg: '操作太频繁' }

test.each<[keyof ReturnType<typeof useRelation>, keyof Relation, string, object[], (string | undefined)[]]>([
  [
    'toggleFollow',
    'is_follow',
    'user/UserFollow/create',
    [
      { fans_id: 15, tid: 27, status: 1 },
      { fans_id: 15, tid: 27, status: 0 },
    ],
    ['关注成功', '取消成功'],
  ],
  [
    'toggleBlock',
    'black_status',
    'user/Blacklist/create',
    [
      { blacklist_id: 15, status: 1 },
      { blacklist_id: 15, status: 0 },
    ],
    ['加入成功', '取消成功'],
  ],
  [
    'toggleCustomer',
    'customers_status',
    'user/PotentialCustomers/create',
    [
      { id: 15, status: 1 },
      { id: 15, status: 0 },
    ],
    ['好的', '好的'],
  ],
  [
    'toggleReminder',
    'receive_state',
    'im/Chat/receiveOrder',
    [
      { fid: 15, tid: 27, massText: '可接单提醒' },
      { fid: 15, tid: 27, massText: '取消接单提醒' },
    ],
    ['收到', '收到'],
  ],
])(
  '%s stands in the record that all parts of a page read, once the service agrees',
  async (name, part, path, ...[fields, words]) => {
    signIn(lea)
    const { answers, asked } = fakeService({ [path]: { msg: '好的', data: { msg: '收到' } } })
    const record = reactive<Relation>({})
    const use = () =>
      useRelation(
        () => ({ id: 15 }),
        () => record,
      )
    const relation = await openPageWith('pages/module_utterance/chat', use)
    await relation[name]()
    expect([record[part], told()]).toEqual([true, words[0]])
    await Promise.all([relation[name](), relation[name]()])
    expect([record[part], told()]).toEqual([false, words[1]])
    expect(asked(path)).toEqual(fields)

    answers[path] = FAILED
    await relation[name]()
    expect([record[part], told()]).toEqual([false, FAILED.msg])
  },
)
