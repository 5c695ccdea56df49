import type { Listener } from '../listeners/listener'
import { idsOf, topics } from '../listeners/topics'

/** What a user asks for; 0 is no wish. */
export interface Wishes {
  sex_id: number
  /** Yuan for a minute, at most. */
  price_minute_id: number
  label_id: number
  two_label_ids: number[]
}

const prices = [1, 2, 3, 6]

/** What the release form and the reasons for a cancellation offer. */
export const choices = {
  sexList: [
    { id: 0, name: '不限' },
    { id: 1, name: '男' },
    { id: 2, name: '女' },
  ],
  priceList: [{ id: 0, name: '不限' }, ...prices.map((price) => ({ id: price, name: `${price}元/分钟以内` }))],
  labelList: topics.map(({ id, name, subjects }) => ({ id, name, child: subjects })),
  // 6 is kept for those who leave while they wait.
  cancelReasonsList: [
    { id: 1, name: '暂时不想倾诉了' },
    { id: 2, name: '没有合适的老师' },
    { id: 3, name: '价格不合适' },
    { id: 4, name: '想先了解一下怎么倾诉' },
    { id: 5, name: '不小心点错了' },
    { id: 7, name: '其他原因' },
  ],
}

/** Whether a listener helps with one of the subjects that were asked for or, without any, with their topic. */
export function isAbout(subjects: Listener['subjects'], { label_id, two_label_ids }: Wishes) {
  const wanted = two_label_ids.length ? two_label_ids : [label_id]
  return !label_id || subjects.some((subject) => idsOf(subject).some((id) => id && wanted.includes(id)))
}

/** The same in words. */
export function nameWishes({ label_id, two_label_ids }: Wishes) {
  const topic = topics.find(({ id }) => id === label_id)
  const chosen = topic?.subjects.filter(({ id }) => two_label_ids.includes(id)) ?? []
  return chosen.map(({ name }) => name).join('、') || topic?.name || '不限话题'
}
