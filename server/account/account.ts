/*
 * Answers the requests about a member's own account by reading and changing the member object that
 * comes with each request. Text message codes, sessions and WeChat links are left to their own
 * modules; the handlers here decide which proof a change needs and which sessions end or start
 * after it. A member without a phone counts as a visitor throughout.
 */
import { randomUUID } from 'node:crypto'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import type { Member, Provider } from './data/members.ts'
import { members, picture } from './members.ts'
import { newPassword, setPassword } from './passwords.ts'
import { sessions } from './sessions.ts'
import { smsCodes } from './sms-codes.ts'
import { socialAccounts } from './social.ts'

interface Code {
  sms_token: string
  sms_code: string
}

/** A member's own account: phone, password, WeChat, logout and removal. */
export function account(studio: Studio) {
  const { get, post, now } = studio
  const people = studio.use(members)
  const session = studio.use(sessions)
  const codes = studio.use(smsCodes)
  const social = studio.use(socialAccounts)

  // Whether there is a password or a WeChat link is told only as true or false. Without a phone,
  // mobile is null and contact falls back to the nickname.
  get('ums/user/detail', ({ member }) => ({
    uid: member.id,
    name: member.nickname,
    nickname: member.nickname,
    avatar: picture(member.avatar),
    area_code: member.area_code,
    mobile: member.mobile || null,
    contact: member.mobile || member.nickname,
    is_visitor: !member.mobile,
    bind_mobile: !!member.mobile,
    set_pwd: !!member.password,
    sns: { wechat: !!member.social.wechat },
  }))

  get('ums/user/orgs', ({ member }) => (member.isStaff ? [{ id: 1, app: 'partner' }] : []))

  post('ums/user/logout', ({ token }) => {
    session.end(token)
    return { success: true }
  })

  /** A code goes to the member's own phone, except where it proves a new one. */
  post<{ scene: string; mobile: string; area_code: string }>('ums/user/sms-code', ({ member, body }) => {
    const { scene = '', mobile = '', area_code = '86' } = body
    // Only bind_phone takes the number from the request; for every other scene a number sent along
    // is ignored.
    return codes.send(scene, scene === 'bind_phone' ? { area_code, mobile } : member)
  })

  /** First the phone that the member has, which gives an action code, and with that the new one. */
  const actions = new Map<string, Member>()
  // Two steps on one address, told apart by whether a new number is sent. The first returns the
  // action code that the second must bring.
  post<Code & { mobile: string; action_code: string }>('ums/user/change-phone', ({ member, body }) => {
    if (!body.mobile) {
      // The result isn't looked at: the lines below count on a wrong code not getting past this
      // call.
      codes.check('change_phone', body, member.mobile)
      const action = randomUUID()
      actions.set(action, member)
      return action
    }
    // A visitor has no phone to prove and skips the first step. For others the code must lead to
    // this very member, so one given to somebody else doesn't count.
    if (member.mobile && actions.get(body.action_code ?? '') !== member) {
      refuse(400, 'ACTION_CODE_ERROR', '请先验证当前手机号')
    }
    const phone = codes.check('bind_phone', body, body.mobile)
    const holder = people.byPhone(phone)
    // A visitor with a member's phone goes on as that member.
    if (holder && member.mobile) refuse(400, 'MOBILE_EXISTS', '该手机号已绑定其他账号')
    // When the phone has a holder, the visitor's own record stays as it is and only the session
    // changes over.
    if (!holder) Object.assign(member, phone)
    // Cleared only now, so a second step that was stopped above can be tried again with the same
    // action code.
    actions.delete(body.action_code ?? '')
    return session.start(holder ?? member)
  })

  post<Code & { validate_type: string; old_password: string; password: string }>(
    'ums/user/change-pwd',
    ({ member, body }) => {
      const password = newPassword(body.password)
      // Any other type asks for the old password. A member who has none is refused there, even if
      // the request leaves it out too, and can only go by code.
      if (body.validate_type === 'sms_code') codes.check('change_pwd', body, member.mobile)
      else if (!member.password || body.old_password !== member.password)
        refuse(400, 'OLD_PASSWORD_ERROR', '旧密码错误')
      setPassword(member, password)
      // No session is started in return, unlike after a change of phone.
      session.endAll(member)
      return { id: member.id }
    },
  )

  post<{ provider: Provider; code: string; social_auth_code: string }>(
    'ums/user/social-auth',
    ({ member, body: { provider = 'wechat', code = '', social_auth_code } }) => {
      // With a social_auth_code, provider and code are not used.
      if (social_auth_code) social.rebind(member, social_auth_code)
      else social.bind(member, provider, code)
      return { success: true }
    },
  )

  post<{ provider: Provider }>('ums/user/social-unauth', ({ member, body: { provider = 'wechat' } }) => {
    // If nothing was linked this changes nothing and still succeeds.
    delete member.social[provider]
    return { success: true }
  })

  post<Code>('ums/user/destroy', ({ member, body }) => {
    // A visitor has no phone that could receive a code and is removed without one.
    if (member.mobile) codes.check('destroy_user', body, member.mobile)
    // The record is marked with the time, not deleted here.
    member.removedAt = now()
    session.endAll(member)
    return { success: true }
  })
}
