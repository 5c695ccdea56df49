/*
 * Signs people in by phone code, by password or by an outside authorisation, and changes the phone
 * and password of an account. Each way in first finds its person and then ends in enter, which
 * alone decides whether a session begins. Codes are checked through takeCode, which accepts one
 * only once, so the handlers that set a password test it before they ask for the code. A phone
 * that nobody has gets an account through register, both at log-in and at password recovery.
 */
import { addBanners } from '../banners'
import { nextId } from '../engine/lists'
import { type Call, done, refuse, type Signed, type Subject, signedIn } from '../engine/subject'
import { nowInSeconds } from '../engine/time'
import { pick } from '../engine/unknown'
import type { Person, World } from '../engine/world'
import { welcomeFriend } from '../invitations'
import { addPerson, asUser, findByPhone } from '../people/person'
import { takeCode } from '../sms'
import { serveProvider } from './provider'

const BLOCKED = '您的账号因违反平台规范已被封禁，如有疑问请联系客服'
const PASSWORD_RULE = '密码必须由数字、字母、特殊字符组合,请输入6-16位'

/** Every way in, and what belongs to the keys of an account: its phone and its password. */
export const login: Subject = {
  paths: {
    'user/User/phoneLogin': (call) => {
      const { fields, world } = call
      if (!takeCode(world, fields.phone, fields.code)) return refuse('验证码错误')
      const known = findByPhone(world, fields.phone)
      const person = known ?? register(world, fields.phone)
      // Only a new account can count as invited: a known person's invite_code is ignored.
      if (!known) welcomeFriend(world, person, fields.invite_code)
      return enter(call, person)
    },
    'user/User/passwordLogin': (call) => {
      const person = findByPhone(call.world, call.fields.phone)
      // An account that never set a password is refused here, even if the request leaves the field
      // out and both sides would be undefined.
      if (!person?.password || person.password !== call.fields.password) return refuse('手机号或密码错误')
      return enter(call, person)
    },
    'user/UserAuth/wechatAppV2': (call) => enterAuthorised(call, call.fields.code),
    'user/UserAuth/qqAuthApp': (call) => enterAuthorised(call, call.fields.access_token),
    'user/UserAuth/appleIdLogin': (call) => enterAuthorised(call, call.fields.identityToken),
    'user/UserAuth/wechatOfficial': (call) => enterAuthorised(call, call.fields.code),
    'user/UserAuth/wechatScan': (call) => enterAuthorised(call, call.fields.code),
    'user/UserAuth/qqAuth': (call) => enterAuthorised(call, call.fields.code),
    'user/UserAuth/wechatOfficialOpenid': ({ fields }) =>
      /^wechat-\d+$/.test(fields.code) ? done({ openid: `openid-${fields.code}` }) : refuse('授权已失效，请重试'),
    'user/UserAuth/getCode': ({ fields }) =>
      done({ url: `/provider/wechat?${new URLSearchParams({ redirect_uri: fields.url, state: fields.state ?? '' })}` }),
    'user/UserAuth/getQQCode': ({ fields }) =>
      done({
        url: `/provider/qq?${new URLSearchParams({ redirect_uri: '/pages/login/h5/qqtransfer', state: fields.param })}`,
      }),

    // The function in the cloud that the carrier's log-in goes through
    'cloud/login3': (call) => enterAuthorised(call, call.fields.access_token),

    'user/User/update': signedIn((call) => (call.fields.set_password ? changePassword(call) : bindPhone(call))),
    'user/User/recoverPassword': ({ fields, world }) => {
      const { phone, code, password, confirm_password } = fields
      if (password !== confirm_password) return refuse('密码与确认密码不一致')
      // Both password checks come before takeCode, so a mistyped or weak password does not use up
      // the code, and the user can try again with it.
      if (!isStrong(password)) return refuse(PASSWORD_RULE)
      if (!takeCode(world, phone, code)) return refuse('验证码错误')
      // Recovery for an unknown phone creates the account with this password. It does not sign in:
      // the user logs in afterwards.
      const person = findByPhone(world, phone) ?? register(world, phone)
      person.password = password
      return done({}, 'success')
    },
    'user/User/logout': signedIn(({ signOut }) => {
      signOut()
      return done({}, '退出成功')
    }),
  },
  cast: (world) => addBanners(world, 11, '深夜也有人在听', '首次倾诉，从一句话开始'),
  controls: {
    login({ world, sessions }, { id }) {
      const person = pick(world.people, id)
      return { token: sessions.token(person.id), user: asUser(person) }
    },
  },
  sites: { provider: serveProvider },
}

function enter({ signIn }: Call, person: Person) {
  // This has to come before signIn, so that a blocked person gets the reason with code 405 and no
  // session.
  if (person.is_blocked) return refuse(BLOCKED, 405)
  return done({ token: signIn(person), user: asUser(person), openid: `openid-${person.id}` }, '登录成功')
}

/** The authorisations that the local build's log-in sheets give end in a hyphen and the person's id. */
function enterAuthorised(call: Call, authorisation: unknown) {
  // "wechat-15" gives person 15. Anything without a hyphen and digits at its end becomes NaN,
  // finds nobody and is refused.
  const person = call.world.people[Number(String(authorisation).match(/-(\d+)$/)?.[1])]
  return person ? enter(call, person) : refuse('授权已失效，请重试')
}

function changePassword({ fields, me, world }: Signed) {
  if (!isStrong(fields.set_password)) return refuse(PASSWORD_RULE)
  // The code must belong to the phone already on the account, not to one named in the request.
  if (!takeCode(world, me.phone, fields.sms_code)) return refuse('验证码错误')
  me.password = fields.set_password
  return done({}, '设置成功')
}

/** An account without a phone that names somebody's number joins that person's account: 407 brings its session. */
function bindPhone(call: Signed) {
  const { fields, me, world } = call
  const owner = findByPhone(world, fields.phone)
  // An account that has a phone cannot move to a number of somebody else. This is refused before
  // the code is taken, so the code remains usable.
  if (owner && owner !== me && me.phone) return refuse('该手机号已绑定其他账号')
  if (!takeCode(world, fields.phone, fields.sms_code)) return refuse('验证码错误')
  // The code has now shown that the user holds the number, so the session goes to its owner and
  // the current account stays unchanged. The new code replaces the one from enter, which is why
  // the blocked case has to be told apart again.
  if (owner && owner !== me) return { ...enter(call, owner), code: owner.is_blocked ? 405 : 407 }
  me.phone = fields.phone
  return done({}, '绑定成功')
}

function register(world: World, phone: string): Person {
  const id = nextId(Object.keys(world.people))
  // Others read this name: it tells nothing of the phone.
  const nickname = `倾诉者${id}`
  return addPerson(world, { id, nickname, phone, reg_time: nowInSeconds(), birthday: '' })
}

/**
 * "new!pass1" passes, while "onlyletters" fails for want of a digit. Whatever is neither a digit
 * nor a Latin letter counts as the special character.
 */
const isStrong = (password: string) =>
  /^.{6,16}$/.test(password) && /\d/.test(password) && /[a-z]/i.test(password) && /[^\da-z]/i.test(password)
