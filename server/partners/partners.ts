import type { PartnerContact } from '../../src/api/PartnerApi.ts'
import type { Member } from '../account/data/members.ts'
import { members } from '../account/members.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'

export interface Partner {
  id: number
  name: string
  role: 'city' | 'mentor' | 'counsellor'
  /** -2 may no longer promote. */
  status: 1 | -2
  /** Some counsellors of the demo have no account to log in with. */
  member?: Member
  /** The mentor of a counsellor, the city partner of a mentor. */
  parent?: Partner
  /** Pictures by their path. */
  contact: Pick<
    PartnerContact,
    'promotion_type' | 'enterprise_wechat_link' | 'enterprise_wechat_qrcode' | 'wechat_qrcode'
  >
  /** The demo begins with a year of this partner's sales. */
  hasHistory?: boolean
}

/** Who is a partner, and who stands above whom. */
export function partners(studio: Studio) {
  const { demo } = studio.use(members)
  const all: Partner[] = []

  function add(some: Pick<Partner, 'name' | 'role'> & Partial<Partner>): Partner {
    const partner: Partner = { id: all.length + 1, status: 1, contact: { promotion_type: 0 }, ...some }
    all.push(partner)
    return partner
  }

  const addDemo = (member: Member, role: Partner['role'], more: Partial<Partner>) =>
    add({ name: member.nickname, member, role, hasHistory: true, ...more })

  const city = addDemo(demo.partner, 'city', {
    contact: { promotion_type: 1, wechat_qrcode: 'qrcode/partner-1.png' },
  })
  const mentor = addDemo(demo.mentor, 'mentor', {
    parent: city,
    contact: { promotion_type: 0, enterprise_wechat_link: 'https://work.lumora.example/ca/mentor' },
  })
  const counsellor = addDemo(demo.counsellor, 'counsellor', { parent: mentor })
  const coach = addDemo(demo.coach, 'counsellor', { parent: mentor })
  add({ name: '白鹿鸣', role: 'counsellor', parent: mentor, hasHistory: true })

  const find = (member: Member) => all.find((partner) => partner.member === member)
  const teamOf = (leader: Partner): Partner[] =>
    all.filter(({ parent }) => parent === leader).flatMap((partner) => [partner, ...teamOf(partner)])

  return {
    demo: { city, mentor, counsellor, coach },
    add,
    find,
    byId: (id: unknown) => all.find((partner) => partner.id === Number(id)),
    /** The partner who asks: the token says who, whatever `partner_id` the request names. */
    of: (member: Member) => find(member) ?? refuse(400, 'NOT_A_PARTNER', '您还不是合伙人'),
    /** Everybody below, on any level. */
    teamOf,
  }
}

export function mayPromote({ status }: Partner) {
  if (status !== 1) refuse(400, 'PARTNER_RESTRICTED', '您的推广权限已暂停')
}
