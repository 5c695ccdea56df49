import { nextId } from '../engine/lists'
import { done, type Reach, refuse, type Signed, type Subject, signedIn } from '../engine/subject'
import type { Person, World } from '../engine/world'
import { notify } from '../notices/notice'
import { numberOf } from '../people/person'
import { handIn, type Review } from '../reviews'
import { accept } from './accept'
import type { Application } from './application'

const NONE = -1
const FIRST_ID = 8001

const required = ['sex', 'idcard_name', 'idcard_number', 'birthday', 'province', 'address'] as const
const photos = ['headimg', 'idcard_img_0', 'idcard_img_1', 'idcard_user_img', 'idcard_user_img1'] as const

export const applications: Subject = {
  paths: {
    'user/UserApplys/getApplyStatusV2': signedIn(({ me }) => {
      const { application } = me
      const statusOf = (identity: 1 | 2) =>
        application?.identity === identity ? application.status : me.identity_id === identity ? 1 : NONE
      return done({ listen_status: statusOf(1), consult_status: statusOf(2), apply_id: application?.id ?? 0 })
    }),
    'user/UserApplys/detailV3': signedIn(({ fields, me }) => {
      if (!me.application || me.application.id !== Number(fields.id)) return refuse('申请不存在')
      const { id, record, tags, skill_title } = me.application
      const { certificate = [], certificate_source = [], ...told } = record
      return done({ ...told, id, tags, skill_title, certificate: { img: certificate, source_img: certificate_source } })
    }),
    'teacher/Teacher/applyInfo': signedIn(({ me }) => {
      const { nickname, phone, about } = me
      return done({
        user: { name: nickname, number: numberOf(me), phone, introduction: about?.introduction ?? '' },
      })
    }),
    'user/UserApplys/createTeacherApplys': signedIn((call) => {
      const { application } = call.me
      if (application?.status === 0) return refuse('您已有申请正在审核中')
      if (application?.status === 2) return refuse('您已提交过申请，请修改后再次提交')
      return take(call, application?.id ?? nextId(idsOf(call.world), FIRST_ID))
    }),
    'user/UserApplys/updateV3': signedIn((call) => {
      const { application } = call.me
      if (application?.status === 0) return refuse('您已有申请正在审核中')
      const isSame = application && Number(call.fields.list?.[0]?.id) === application.id
      return isSame ? take(call, application.id) : refuse('申请不存在')
    }),
  },
  reviews: {
    application(reach, review) {
      const person = reach.world.people[Number(review.id)]
      if (person.application) decide(reach, person, person.application, review)
    },
  },
}

const idsOf = ({ people }: World) => Object.values(people).flatMap(({ application }) => application?.id ?? [])

function take({ fields, me, world, isKept }: Signed, id: number) {
  const [record] = fields.list ?? []
  const identity = Number(record?.identity)
  if (identity !== 1 && identity !== 2) return refuse('申请类型有误')
  if (required.some((name) => !record[name]) || !fields.tags?.length) return refuse('资料不完整')

  const pictures = [record.certificate, record.certificate_source, record.proof_img]
    .flatMap((list) => list ?? [])
    .map(({ path, url }) => path || url)
  const others = [record.education_img, record.app_comment_img].filter(Boolean)
  const isThere = (address: unknown) => isKept(String(address ?? ''))
  if (![...photos.map((name) => record[name]), ...pictures, ...others].every(isThere)) {
    return refuse('有图片没有上传成功，请重新上传')
  }
  if (identity === 2 && !(fields.skill_title?.length && record.certificate?.length)) return refuse('请上传证书')

  me.application = { id, identity, status: 0, record, tags: fields.tags, skill_title: fields.skill_title ?? [] }
  handIn(world, 'application', me.id)
  return done({ id }, '提交成功')
}

function decide(reach: Reach, person: Person, application: Application, { result, msg }: Review) {
  application.status = result
  const kind = application.identity === 1 ? '倾听师' : '咨询师'
  if (result === 1) accept(reach.world, person, application)
  notify(reach, person.id, {
    kind: 'system',
    title: '入驻申请审核',
    text:
      result === 1
        ? `恭喜，你的${kind}申请已通过审核，现在可以接单了。`
        : `你的${kind}申请未通过审核：${msg}。修改后可以再次提交。`,
    user_content: { jpush_type: 0, url: result === 1 ? 'my/my' : 'module_my/JoinPlatform' },
  })
}
