/*
 * Answers the routes for tokens, text codes, registration and a forgotten password. A token
 * request is either a renewal or goes by its grant_type to one entry of logins, which returns the
 * member or refuses; welcome then starts the session and builds the answer, for a registration
 * too. Each route spends only codes of its own scene, signin, signup or find_pwd, so one sent for
 * a login can't register anybody.
 */
import { randomUUID } from 'node:crypto'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import type { Member, Provider } from './data/members.ts'
import { members } from './members.ts'
import { checkPassword, newPassword, setPassword } from './passwords.ts'
import { referrals, type Referral } from './referrals.ts'
import { sessions } from './sessions.ts'
import { smsCodes } from './sms-codes.ts'
import { socialAccounts } from './social.ts'

/**
 * One shape for every grant type. A request carries only some of the fields, so the logins take it
 * as Partial and give defaults where they need them.
 */
interface TokenBody {
  grant_type: string
  client_id: string
  client_secret: string
  username: string
  area_code: string
  password: string
  sms_code: string
  sms_token: string
  provider: Provider
  code: string
  social_auth_code: string
  visitor_code: string
  refresh_token: string
  biz_params: Referral
}

/** What people do before they are logged in: codes by text message, every kind of login, a new account. */
export function ums(studio: Studio) {
  const { post, now } = studio
  const people = studio.use(members)
  const session = studio.use(sessions)
  const codes = studio.use(smsCodes)
  const social = studio.use(socialAccounts)

  /** One road per kind of login, each from what the app sent to the member. */
  const logins: Record<string, (body: Partial<TokenBody>) => Member> = {
    sms_code(body) {
      // The member is looked up by the phone that the code proves, not by the username sent. The
      // code is spent before that, so a number without an account uses it up as well.
      const phone = codes.check('signin', body, body.username)
      const member = people.byPhone(phone) ?? refuse(422, 'NOT_FOUND_USER', '用户不存在，请先注册')
      // Comes from a social login that found no member: the account proven there is now bound to
      // the owner of this phone.
      if (body.social_auth_code) social.rebind(member, body.social_auth_code)
      return member
    },
    password({ username: mobile = '', area_code = '86', password = '' }) {
      const member = people.byPhone({ area_code, mobile }) ?? refuse(400, 'invalid_credentials', '用户不存在')
      checkPassword(member, password, now())
      return member
    },
    social: ({ provider = 'wechat', code = '' }) => social.login(provider, code),
    // A missing or unknown code makes a new visitor. The test of removedAt is needed because find
    // still returns accounts that wait for their end; without it such a visitor would be refused
    // by session.start instead of getting a new account.
    visitor: ({ visitor_code }) =>
      people.find((one) => !!visitor_code && one.visitor_code === visitor_code && !one.removedAt) ??
      people.add({ nickname: `游客${String(now()).slice(-4)}`, visitor_code: randomUUID() }),
  }

  post<TokenBody>('ums/member/token', ({ body }) => {
    checkClient(body)
    if (body.grant_type === 'refresh_token') {
      return Response.json(
        session.renew(body.refresh_token ?? '') ??
          refuse(401, 'invalid_refresh_token', '登录已过期，请重新登录'),
      )
    }
    const login = logins[body.grant_type ?? ''] ?? refuse(400, 'unsupported_grant_type', '不支持的登录方式')
    return welcome(login(body), body)
  })

  post<{ scene: string; mobile: string; area_code: string }>('ums/member/sms-code', ({ body }) => {
    const { scene = '', mobile, area_code = '86' } = body
    if (!mobile) refuse(400, 'INVALID_MOBILE', '请输入正确的手机号码')
    return codes.send(scene, { area_code, mobile })
  })

  post<TokenBody & { mobile: string; name: string }>('ums/member/register', ({ body }) => {
    checkClient(body)
    const phone = codes.check('signup', body, body.mobile)
    const known = people.byPhone(phone)
    // An account that waits for its end passes here, and session.start then refuses it. So the
    // phone can't get a second account during the seven days.
    if (known && !known.removedAt) refuse(400, 'MOBILE_EXISTS', '该手机号已注册，请直接登录')
    // Without a name, 13900001234 becomes 用户1234, which is the pattern that first_login looks for
    // in welcome.
    return welcome(
      known ?? people.add({ ...phone, nickname: body.name || `用户${phone.mobile.slice(-4)}` }),
      body,
    )
  })

  post<TokenBody & { mobile: string }>('ums/member/set-pwd', ({ body }) => {
    // Stands before codes.check, so that after a password that is too weak the same code can be
    // used again.
    const password = newPassword(body.password)
    const member =
      people.byPhone(codes.check('find_pwd', body, body.mobile)) ??
      refuse(400, 'NOT_FOUND_USER', '用户不存在')
    setPassword(member, password)
    // Without their refresh tokens, access tokens already handed out no longer lead to a member,
    // even before they run out.
    session.endAll(member)
    return { id: member.id }
  })

  /** A token answer stands alone, without an envelope. */
  function welcome(member: Member, { biz_params }: Partial<TokenBody>) {
    if (biz_params) studio.use(referrals).tell(member, biz_params)
    return Response.json({
      ...session.start(member),
      /** The app then asks for a picture and a name. */
      first_login: /^用户\d+$/.test(member.nickname),
      visitor_code: member.visitor_code,
    })
  }
}

function checkClient({ client_id, client_secret }: Partial<TokenBody>) {
  if (!client_id || !client_secret) refuse(400, 'invalid_client', '客户端凭证错误')
}
