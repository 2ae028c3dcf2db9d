/*
 * Lists the demo members with their login details, starts a session for a chosen one, and switches
 * how the whole studio answers.
 */
import { refuse } from './answers.ts'
import type { Manner, Studio } from './core.ts'
import { demoPassword, type DemoName } from './account/data/members.ts'
import { members } from './account/members.ts'
import { sessions } from './account/sessions.ts'
import { demoCode } from './account/sms-codes.ts'

/**
 * Typed by DemoName, so a new demo member without a title fails the type check.
 */
const titles: Record<DemoName, string> = {
  plain: '普通会员',
  vip: 'VIP 会员',
  coach: '教练、合伙人、股东',
  fresh: '新会员，还没有昵称',
  counsellor: '顾问',
  mentor: '导师，带领顾问团队',
  partner: '城市合伙人',
  shareholder: '股东，有两家门店',
}

/** Only for the demo: tells who there is to log in as, and lets them in without a question. */
export function demo(studio: Studio) {
  const { get, post, use } = studio
  const people = use(members).demo
  const session = use(sessions)

  get('demo/members', () => ({
    members: Object.entries(people).map(([as, { mobile }]) => ({
      as,
      mobile,
      title: titles[as as DemoName],
    })),
    password: demoPassword,
    sms_code: demoCode,
  }))

  // The core reads the manner at each request, so the change holds from the next one. Demo paths
  // are exempt from it, which keeps the way back open.
  post<{ manner: Manner }>('demo/manner', ({ body }) => void (studio.manner = body.manner ?? 'full'))

  post<{ as: DemoName }>('demo/login', ({ body: { as } }) => {
    const member = (as && people[as]) ?? refuse(404, 'UNKNOWN_MEMBER', `没有这个演示会员：${as}`)
    return session.start(member)
  })
}
