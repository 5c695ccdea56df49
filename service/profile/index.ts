/*
 * Lets people read and change their own profile. Plain facts such as city or birthday are stored
 * at once, while names, pictures, introductions and papers go through change, which parks them in
 * me.changes and hands in a review under the item's name. The decisions passed on as reviews later
 * publish or refuse them. Until then the owner's page prefers the waiting value, then a refused
 * one where it is kept for correction, then the published one.
 */
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import type { Person, World } from '../engine/world'
import { dropReview, handIn, reviewOf } from '../reviews'
import { type Changes, decisions, type Papers } from './changes'

/**
 * Adds these fields to the shared Person type, so that other modules see them without importing
 * from here.
 */
declare module '../engine/world' {
  interface Person {
    /** What somebody tells of themselves, as far as no other subject keeps it. */
    about?: About
    /** What they have changed and nobody has looked at yet. Others see it afterwards. */
    changes?: Changes
    /** What was refused last: its owner finds it again, to correct it. */
    refused?: Changes
    papers?: Papers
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
  /** Only whoever reviews the introduction looks at them. */
  proof_img?: { url: string; path: string }[]
}

const MOST_PHOTOS = 5
const MOST_CERTIFICATES = 8
const LONGEST_INTRODUCTION = 2000

/** The profile, which its owner changes piece by piece. */
export const profile: Subject = {
  paths: {
    'user/UserInformation/getUserInfoV3': signedIn(({ me, world }) => {
      const { listener, about, changes = {}, refused = {} } = me
      const { skill_title, certificate, certificate_source, certificate_time, work } = papersOf(me)
      // An item without a review, or with one that has been decided, gives 0.
      const waits = (item: string) => (reviewOf(world, item, me.id)?.result === 0 ? 1 : 0)
      // The order of the members matters: about is spread over the listener's values and wins
      // where it has the same key, and the members after it win over about in turn.
      return done({
        sex: listener?.sex ?? 0,
        city: '',
        area: listener?.city ?? '',
        familysituation: listener?.family ?? '',
        position: '',
        ...about,
        birthday: me.birthday,
        introduction: changes.information ?? refused.information ?? listener?.introduction ?? about?.introduction ?? '',
        education_img: changes.edu_img ?? about?.education_img ?? '',
        skill_title,
        certificatel: {
          img: certificate.map(({ path, url }) => ({ url: path || url })),
          source_img: certificate_source,
        },
        certificate_time,
        work,
        proof_img: about?.proof_img ?? [],
        background_img: photosOf(me).map((src) => ({ src, path: src })),
        tag: (me.problems ?? []).map((name) => ({ name })),
        ...Object.fromEntries(Object.keys(decisions).map((item) => [`staus_${item}`, waits(item)])),
      })
    }),
    'user/User/checkNickname': signedIn(({ fields, me, world }) => {
      const name = String(fields.nickname ?? '')
      // Length counts UTF-16 units, so a character outside the basic plane, such as many emoji,
      // takes two of the nine.
      if (name.length < 2 || name.length > 9) return refuse('昵称为2~9个字')
      // Leaving out one's own id lets people keep the name they already have.
      const isTaken = Object.values(world.people).some(({ id, nickname }) => id !== me.id && nickname === name)
      return isTaken ? refuse('昵称已被使用') : done()
    }),
    'user/UserInformation/addInformation': signedIn(({ fields, isKept, me, world }) => {
      const news: Changes = {}
      const { proof_img } = fields
      // Checked before anything is stored, so that a refused request leaves the profile as it was.
      // The length is that of the text as sent, before keepText escapes it.
      if (String(fields.introduction ?? '').length > LONGEST_INTRODUCTION) return refuse('个人简介最多2000个字')
      if (Array.isArray(proof_img)) {
        if (!proof_img.every((picture) => isKept(String(picture?.path)))) return refuse(MISSING)
        // Stored at once without a review of its own; it accompanies the introduction.
        me.about = { ...me.about, proof_img }
      }
      // An empty nickname or picture means no change, whereas an empty introduction is a change
      // and is handed in.
      if (fields.nickname) news.nickname = String(fields.nickname)
      if (fields.pic) news.headimg = String(fields.pic)
      if (typeof fields.introduction === 'string') news.information = keepText(fields.introduction)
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
      // The position is saved either way. A review starts only if the picture differs from the
      // published one, so sending the form again with the same certificate asks for nothing.
      return picture === (me.about.education_img ?? '') ? done() : change(world, me, { edu_img: picture })
    }),
    // The head comes first by itself.
    'teacher/Setup/updateBackgroundImg': signedIn(({ fields, isKept, me, world }) => {
      const photos: string[] = (Array.isArray(fields.pic_list) ? fields.pic_list : []).map((photo) =>
        String(photo?.src),
      )
      if (!me.listener) return refuse('成为倾听师后才能上传风采照片')
      // Whoever already has more than five photos may send as many again, but not more.
      if (photos.length > Math.max(MOST_PHOTOS, photosOf(me).length)) return refuse('最多上传5张风采照片')
      // Photos the owner already has pass without a new upload, which lets them reorder or remove
      // some.
      if (!photos.every((src) => isKept(src) || photosOf(me).includes(src))) return refuse(MISSING)
      return change(world, me, { background_img: photos })
    }),
    'teacher/UserAddcertificatel/create': signedIn(({ fields, isKept, me, world }) => {
      const record = fields.list?.[0] ?? {}
      // Reads the members img1 to img8 of the first record; empty places are dropped below.
      const pictures = Array.from({ length: MOST_CERTIFICATES }, (_, place) => String(record[`img${place + 1}`] ?? ''))
      const sent = pictures.filter(Boolean)
      if (!sent.length || !sent.every(isKept)) return refuse(MISSING)
      const { added = [], papers } = me.changes?.certificatel ?? {}
      // New pictures join those still waiting: one waiting and two sent make three. Waiting papers
      // are carried along because change replaces an item as a whole.
      return change(world, me, { certificatel: { papers, added: [...added, ...sent] } })
    }),
    'teacher/Setup/updateSkillTitle': signedIn(({ fields, isKept, me, world }) => {
      const { skill_title, certificate, certificate_source, certificate_time, work } = fields
      const earlier = papersOf(me)
      // Pictures from the owner's current papers are accepted again, so that changing a title does
      // not require uploading the proofs anew.
      const known = [...earlier.certificate, ...earlier.certificate_source].map(({ path }) => path)
      const isThere = ({ path }: { path?: string }) => isKept(String(path)) || known.includes(path)
      // This comes before the spread below, which would throw on a missing list.
      if (!skill_title?.length || !certificate?.length || !certificate_source?.length) return refuse('资料不完整')
      if (![...certificate, ...certificate_source].every(isThere)) return refuse(MISSING)
      const papers = { skill_title, certificate, certificate_source, certificate_time, work }
      // The papers replace earlier waiting ones, while certificates added separately stay in the
      // same item.
      return change(world, me, { certificatel: { ...me.changes?.certificatel, papers } })
    }),
  },
  reviews: decisions,
}

/** As their owner knows them, also before the review. */
function papersOf({ changes, refused, certificates = [], listener, papers }: Person): Papers {
  // Without papers, the same pictures stand for both the copies and the originals.
  const pictures = certificates.map((path) => ({ url: path, path }))
  return (
    changes?.certificatel?.papers ??
    refused?.certificatel?.papers ??
    papers ?? {
      skill_title: (listener?.titles ?? []).map((title, index) => ({ id: index + 15, title, index, is_auth: 1 })),
      certificate: pictures,
      certificate_source: pictures,
      certificate_time: '',
      work: 0,
    }
  )
}

const MISSING = '有图片没有上传成功，请重新上传'

/** As their owner knows them, also before the review. */
function photosOf({ changes, refused, headimg, photos = [] }: Person) {
  const own = changes?.background_img ?? refused?.background_img
  // The waiting and refused lists lack the head, so it is put in front; the published list already
  // begins with it.
  return own ? [headimg, ...own] : photos
}

/**
 * Makes a handler that stores one member of about directly, without a review. The field in the
 * request must have the same name as the member; read turns its value into what is stored.
 */
function tell<Name extends keyof About>(name: Name, read: (value: unknown) => unknown = String) {
  return signedIn(({ fields, me }) => {
    me.about = { ...me.about, [name]: read(fields[name]) }
    return done()
  })
}

function change(world: World, me: Person, news: Changes) {
  for (const item of Object.keys(news)) {
    // The former review of the item goes first, so that the new value gets a review of its own.
    dropReview(world, item, me.id)
    handIn(world, item, me.id)
  }
  // Items that are not in news keep waiting with their own values.
  me.changes = { ...me.changes, ...news }
  return done({}, '提交成功')
}
