/*
 * Sells two certifications to listeners and applies the verdict of the review. One set of handlers
 * serves both, each built around a constant that holds the identity it requires, the hours, the
 * ware code and the teacher_type it grants. An application goes through statusOf and whatIsMissing
 * before orderFee makes the order, which is marked for a certification review. A positive verdict
 * writes teacher_type to the person, and that field is what statusOf later reads as passed.
 */
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import type { Person, World } from '../engine/world'
import { hoursOf } from '../levels/points'
import { notify } from '../notices/notice'
import { findWare } from '../prices/wares'
import { reviewOf } from '../reviews'
import { orderFee } from './fee'

const excellent = {
  name: '优秀倾听师',
  identity_id: 1,
  teacher_type: 3,
  code: 'EXCELLENT',
  hours: 2000,
  url: 'module_my/becomeExcellent',
} as const
const supervisor = {
  name: '督导师',
  identity_id: 2,
  teacher_type: 4,
  code: 'SUPERVISOR',
  hours: 5000,
  url: 'module_my/becomeSupervision',
} as const
type Certification = typeof excellent | typeof supervisor

const RATE = 98
const NONE = -1

export const certifications: Required<Pick<Subject, 'paths' | 'reviews'>> = {
  paths: {
    'teacher/TeacherExcellentApply/getConfig': tell(excellent),
    'teacher/TeacherExcellentApply/isApply': tellStatus(excellent),
    'teacher/Teacher/create': apply(excellent),
    'teacher/TeacherSupervisionApply/getConfig': tell(supervisor),
    'teacher/TeacherSupervisionApply/isApply': tellStatus(supervisor),
    'teacher/SupervisionOrder/create': apply(supervisor),
  },
  reviews: {
    // The id is that of the person, not of an order. Which certification was meant follows from
    // identity_id: 2 is the supervisor, everything else the excellent listener. Result 1 grants
    // the type; other results change nothing on the person and send msg as the reason.
    certification(reach, { id, result, msg }) {
      const person = reach.world.people[Number(id)]
      const { name, teacher_type, url } = person.identity_id === 2 ? supervisor : excellent
      if (result === 1) person.teacher_type = teacher_type
      const text = result === 1 ? `恭喜，你已通过${name}认证。` : `你的${name}认证未通过：${msg}`
      notify(reach, person.id, { kind: 'system', title: `${name}认证审核`, text, user_content: { jpush_type: 0, url } })
      reach.send(person.id, { type: 'check', msg: text })
    },
  },
}

function tell(one: Certification) {
  return signedIn(({ me, world }) => {
    // An empty text means that nothing is missing, so status becomes true and toast stays empty.
    const missing = whatIsMissing(world, me, one)
    return done({
      condition: [
        `线上倾听满${one.hours}小时`,
        `好评率不低于${RATE}%`,
        '近三个月没有违规和有效投诉',
        '愿意参加每月一次的督导',
      ].map((text) => ({ text })),
      product: { price: findWare(world, one.code)?.price },
      result: { status: !missing, toast: missing },
    })
  })
}

function tellStatus(one: Certification) {
  return signedIn(({ me, world }) => done({ status: statusOf(world, me, one) }))
}

function apply(one: Certification) {
  return signedIn((call) => {
    const { me, world } = call
    const ware = findWare(world, one.code)
    // The status comes before the requirements, so that somebody under review or already certified
    // hears that instead of a missing condition.
    const status = statusOf(world, me, one)
    if (status === 0) return refuse('您的申请正在审核中')
    if (status === 1) return refuse('您已通过认证')
    const missing = whatIsMissing(world, me, one)
    return missing || !ware ? refuse(missing) : orderFee(call, ware, { review: 'certification' })
  })
}

/**
 * Gives 1 when the type is already held, 0 while a review has no verdict, and -1 otherwise. A
 * refused review also ends in -1, which lets the person apply again.
 */
function statusOf(world: World, me: Person, { teacher_type }: Certification) {
  if (me.teacher_type === teacher_type) return 1
  return reviewOf(world, 'certification', me.id)?.result === 0 ? 0 : NONE
}

/**
 * Returns the first unmet requirement as text, or an empty one. With 1990 of 2000 hours it reports
 * 10 left; a rate of exactly 98 is enough.
 */
function whatIsMissing(world: World, me: Person, { name, identity_id, hours }: Certification) {
  if (me.identity_id !== identity_id || !me.listener) return `您的身份不能申请${name}`
  const left = hours - hoursOf(world, me)
  if (left > 0) return `线上倾听还差${left}小时，暂时不能申请`
  return me.listener.rate < RATE ? `好评率还没有达到${RATE}%，暂时不能申请` : ''
}
