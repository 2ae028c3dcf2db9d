/*
 * Answers the app's request for the partner behind a login and takes changes to the contact. The
 * record is put together anew each time from the partner, the balance, the customer counts and the
 * size of the team. A change is written straight to the partner's contact, so the next record
 * shows it.
 */
import type { ContactChange, NewMemberGift, Partner as PartnerRecord } from '../../src/api/PartnerApi.ts'
import { picture } from '../account/members.ts'
import type { Studio } from '../core.ts'
import { customers } from './customers.ts'
import { income } from './income.ts'
import { partners, type Partner } from './partners.ts'
import { salesTeams } from './sales-teams.ts'

/** A partner's own record: role, figures and contact. */
export function home(studio: Studio) {
  const { get, post } = studio
  const people = studio.use(partners)
  const { counts } = studio.use(customers)
  const { balanceOf } = studio.use(income)
  const { staffOf } = studio.use(salesTeams)

  // The contact is spread in before the QR codes, because its fields hold stored paths under the
  // same names. The later keys replace them with picture addresses, while the paths go out as the
  // _path fields.
  function recordOf(partner: Partner): PartnerRecord {
    const { id, name, role, status, parent, contact } = partner
    // Reading the balance also books the commission of months that have ended since the last look.
    const { balance, unsettled_amount } = balanceOf(partner)
    const { total, today } = counts(partner)
    return {
      id,
      name,
      status,
      type: role === 'city' ? 0 : 1,
      allow_child: role === 'counsellor' ? 0 : 1,
      parent_id: parent?.id ?? null,
      account: { balance },
      unsettled: unsettled_amount,
      member_count: total,
      member_today_count: today,
      team_number: (role === 'city' ? staffOf(partner) : people.teamOf(partner)).length,
      ...contact,
      wechat_qrcode: picture(contact.wechat_qrcode ?? ''),
      wechat_qrcode_path: contact.wechat_qrcode,
      enterprise_wechat_qrcode: picture(contact.enterprise_wechat_qrcode ?? ''),
      enterprise_wechat_qrcode_path: contact.enterprise_wechat_qrcode,
      wechat_service_account_qrcode: `https://weixin.lumora.example/follow/${id}`,
    }
  }

  /** Every login asks: nothing for a member who is no partner. */
  get('crm/partner/partner/index', ({ member }): PartnerRecord | undefined => {
    // Looks up with find, so that a member without a partner gets an empty answer.
    const partner = people.find(member)
    return partner && recordOf(partner)
  })

  post<ContactChange>('crm/partner/partner/update', ({ member, body }): PartnerRecord => {
    const partner = people.of(member)
    // Only these three fields are copied; anything else in the body leaves the contact as it is.
    for (const field of ['enterprise_wechat_link', 'enterprise_wechat_qrcode', 'wechat_qrcode'] as const) {
      // A field left out keeps its value, while an empty string is stored and so clears it.
      if (body[field] !== undefined) partner.contact[field] = body[field]
    }
    return recordOf(partner)
  })

  post('activity/member/gift/marketing-gift-id', (): NewMemberGift => ({ gift_id: 1, status: 1 }))
}
