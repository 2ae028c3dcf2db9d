/*
 * Keeps addresses in one in-memory array, each entry tied to its owner, and answers the requests
 * that list, add and update them. What a request sends passes through `checked` before it is
 * stored. Updates and `homeOf` go through `find`, so a member reaches only their own entries;
 * `wishedClass` uses `homeOf` to turn an address id into a meeting place.
 */
import type { MemberAddress } from '../../src/api/records/private-classes.ts'
import type { Member } from '../account/data/members.ts'
import { members } from '../account/members.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { addressAt } from './data/teaching.ts'
import { distanceBetween } from './distance.ts'

/** The members' addresses, for home visits. */
export function memberAddresses({ get, post, use }: Studio) {
  const all: { id: number; owner: Member; address: MemberAddress }[] = []

  // Ids follow the array's length: 501, then 502. They stay unique only while entries are never
  // removed.
  const add = (owner: Member, address: MemberAddress) => all.push({ id: 501 + all.length, owner, address })
  // Another member's id gets the same refusal as an unknown one.
  const find = (member: Member, id: unknown) =>
    all.find((one) => one.owner === member && one.id === Number(id)) ??
    refuse(400, 'ADDRESS_NOT_FOUND', '地址不存在')

  function checked({ name, mobile, ...place }: Partial<MemberAddress>): MemberAddress {
    if (!name || !mobile || !place.full_address) refuse(400, 'INVALID_ADDRESS', '请填写完整的地址')
    return { ...place, name, mobile }
  }

  const { vip } = use(members).demo
  for (const place of [
    addressAt('上海市静安区南京西路', '梧桐公寓8号1202室', '121.4421,31.2243', 310106),
    addressAt('上海市闵行区七莘路', '听澜花园21号', '121.3521,31.1402', 310112),
  ]) {
    add(vip, { ...place, name: vip.nickname, mobile: vip.mobile })
  }

  /** The latest first. */
  get('platform/member/member-address/list', ({ member, query }): MemberAddress[] =>
    all
      .filter(({ owner }) => owner === member)
      .reverse()
      .map(({ id, address }) => ({
        ...address,
        id,
        distance: distanceBetween(query.map_point, address.longitude_latitude),
      })),
  )

  post<MemberAddress>('platform/member/member-address/add', ({ member, body }) => {
    add(member, checked(body))
    return { success: true }
  })

  post<MemberAddress>('platform/member/member-address/update', ({ member, body }) => {
    // The id is looked up before the new content is checked. The address is replaced whole, not
    // merged, so fields that the request leaves out are gone.
    find(member, body.id).address = checked(body)
    return { success: true }
  })

  return {
    /** Where the coach is to come to, and whom to ask for. */
    homeOf(member: Member, id: unknown) {
      const { name, mobile, full_address, longitude_latitude } = find(member, id).address
      return { address: full_address ?? '', point: longitude_latitude ?? '', contact: { name, mobile } }
    },
  }
}
