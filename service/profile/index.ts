import { done, type Reach, refuse, type Subject, signedIn } from '../engine/subject'
import type { Person, World } from '../engine/world'
import { notify } from '../notices/notice'
import { handIn, type Review, reviewOf } from '../reviews'

declare module '../engine/world' {
  interface Person {
    /** What somebody tells of themselves, as far as no other subject keeps it. */
    about?: About
    /** What they have changed and nobody has looked at yet. Others see it afterwards. */
    changes?: Changes
  }
}

interface About {
  sex?: 1 | 2
  introduction?: string
  city?: string
  area?: string
  familysituation?: string
  position?: string
  education_img?: string
}
type Changes = Partial<Record<Reviewed, string>>
type Reviewed = 'headimg' | 'nickname' | 'information' | 'edu_img'

const names: Record<Reviewed, string> = {
  headimg: '头像',
  nickname: '昵称',
  information: '个人简介',
  edu_img: '学历证书',
}

/** The profile, which its owner changes piece by piece. */
export const profile: Subject = {
  paths: {
    'user/UserInformation/getUserInfoV3': signedIn(({ me, world }) => {
      const { listener, about, changes = {} } = me
      const waits = (item: string) => (reviewOf(world, item, me.id)?.result === 0 ? 1 : 0)
      return done({
        sex: listener?.sex ?? 0,
        city: '',
        area: listener?.city ?? '',
        familysituation: listener?.family ?? '',
        position: '',
        ...about,
        birthday: me.birthday,
        introduction: changes.information ?? about?.introduction ?? listener?.introduction ?? '',
        education_img: changes.edu_img ?? about?.education_img ?? '',
        tag: (me.problems ?? []).map((name) => ({ name })),
        ...Object.fromEntries(
          ['headimg', 'nickname', 'information', 'background_img', 'certificatel', 'edu_img'].map((item) => [
            `staus_${item}`,
            waits(item),
          ]),
        ),
      })
    }),
    'user/User/checkNickname': signedIn(({ fields, me, world }) => {
      const name = String(fields.nickname ?? '')
      if (name.length < 2 || name.length > 9) return refuse('昵称为2~9个字')
      const isTaken = Object.values(world.people).some(({ id, nickname }) => id !== me.id && nickname === name)
      return isTaken ? refuse('昵称已被使用') : done()
    }),
    'user/UserInformation/addInformation': signedIn(({ fields, me, world }) => {
      const news: Changes = {}
      if (fields.nickname) news.nickname = String(fields.nickname)
      if (fields.pic) news.headimg = String(fields.pic)
      if (typeof fields.introduction === 'string') news.information = fields.introduction
      return change(world, me, news)
    }),
    'user/User/setSex': tell('sex', (value) => (Number(value) === 2 ? 2 : 1)),
    'user/User/setBirthday': signedIn(({ fields, me }) => {
      me.birthday = String(fields.birthday)
      return done()
    }),
    'user/User/setCity': tell('city'),
    'user/User/setArea': tell('area'),
    'user/User/setFamilySituation': tell('familysituation'),
    'user/User/setProfessional': signedIn(() => done()),
    'user/User/setPosition': signedIn(({ fields, me, world }) => {
      me.about = { ...me.about, position: String(fields.position ?? '') }
      const picture = String(fields.education_img ?? '')
      return picture === (me.about.education_img ?? '') ? done() : change(world, me, { edu_img: picture })
    }),
  },
  reviews: Object.fromEntries(
    Object.keys(names).map((item) => [item, (reach: Reach, review: Review) => decide(reach, review, item as Reviewed)]),
  ),
}

function tell<Name extends keyof About>(name: Name, read: (value: unknown) => unknown = String) {
  return signedIn(({ fields, me }) => {
    me.about = { ...me.about, [name]: read(fields[name]) }
    return done()
  })
}

function change(world: World, me: Person, news: Changes) {
  for (const item of Object.keys(news)) handIn(world, item, me.id)
  me.changes = { ...me.changes, ...news }
  return done({}, '提交成功')
}

function decide(reach: Reach, { id, result, msg }: Review, item: Reviewed) {
  const person = reach.world.people[Number(id)]
  const { [item]: value, ...others } = person.changes ?? {}
  person.changes = others
  if (result === 1 && value !== undefined) {
    if (item === 'headimg' || item === 'nickname') person[item] = value
    else if (item === 'edu_img') person.about = { ...person.about, education_img: value }
    else if (person.listener) person.listener.introduction = value
    else person.about = { ...person.about, introduction: value }
  }
  const text = result === 1 ? `您修改的${names[item]}已通过审核。` : `您修改的${names[item]}未通过审核：${msg}`
  notify(reach, person.id, { kind: 'system', title: '资料审核', text })
}
