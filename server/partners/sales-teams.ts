/*
 * Lets partners look up members by phone number and lets city partners keep a sales staff. The
 * staff is one map from record to owning partner, filled at the start with made-up people and then
 * changed by the create, update and delete routes. `staffOf` filters it by owner, and the routes
 * that list, change or remove staff go through it, so a partner reaches none but their own.
 */
import type { MemberSearchResult, SalesMember } from '../../src/api/PartnerApi.ts'
import type { PagedList } from '../../src/api/types.ts'
import type { Member } from '../account/data/members.ts'
import { members, picture } from '../account/members.ts'
import { paged, refuse } from '../answers.ts'
import { chanceOf } from '../chance.ts'
import type { Studio } from '../core.ts'
import { serverTime } from '../formats.ts'
import { madeUpPerson } from './data/people.ts'
import { mayPromote, partners, type Partner } from './partners.ts'

/** So that nobody goes through the members by trying numbers. */
const searchesADay = 10

/** The members whom a city partner has taken on as sales staff. */
export function salesTeams(studio: Studio) {
  const { get, post, now, day } = studio
  const people = studio.use(partners)
  const { byPhone } = studio.use(members)
  // Counts by partner and day. A new day makes a new key, so the count starts again without a
  // reset.
  const searches = new Map<string, number>()
  // The record object itself is the key, and the order of insertion tells the age.
  const staff = new Map<SalesMember, Partner>()
  let lastId = 0

  const add = (partner: Partner, one: Omit<SalesMember, 'id'>) => staff.set({ id: ++lastId, ...one }, partner)
  /** The latest first. */
  const staffOf = (partner: Partner) =>
    [...staff.keys()].filter((one) => staff.get(one) === partner).reverse()
  // The id of another partner's staff gets the same refusal as one that doesn't exist.
  const findStaff = (member: Member, id: unknown) =>
    staffOf(people.of(member)).find((one) => one.id === Number(id)) ?? refuse(400, 'NOT_FOUND', '成员不存在')

  // Runs from the oldest to the newest, because `staffOf` reverses the order of insertion. Weeks
  // 12, 8 and 4 get sex 0, the others 1.
  for (let weeks = 12; weeks > 0; weeks--) {
    const { name, mobile } = madeUpPerson(chanceOf(`staff ${weeks}`))
    add(people.demo.city, {
      username: name,
      mobile,
      sex: weeks % 4 ? 1 : 0,
      created_at: day(-7 * weeks, '10:30'),
    })
  }

  get('crm/partner/sale/list', ({ member, query }): PagedList<SalesMember> => {
    const found = staffOf(people.of(member)).filter(({ mobile }) => mobile.includes(query.phone ?? ''))
    return paged(found, query)
  })

  get('crm/partner/member/search', ({ member, query: { mobile = '' } }): MemberSearchResult | undefined => {
    const key = `${people.of(member).id} ${day(0)}`
    // Counted before the lookup, so a search without a result uses up the allowance too. The tenth
    // search of a day still passes, the eleventh is refused.
    searches.set(key, (searches.get(key) ?? 0) + 1)
    if (searches.get(key)! > searchesADay) refuse(422, 'search_limit_exceeded', '今日搜索次数已达上限')
    const found = byPhone({ area_code: '86', mobile })
    return (
      found && {
        id: found.id,
        name: found.nickname,
        username: found.nickname,
        mobile,
        avatar_url: picture(found.avatar),
      }
    )
  })

  post<SalesMember>('crm/partner/sale/create', ({ member, body: { username = '', mobile = '', sex } }) => {
    const partner = people.of(member)
    mayPromote(partner)
    if (partner.role !== 'city') refuse(400, 'NOT_A_CITY_PARTNER', '仅城市合伙人可以添加成员')
    if (!byPhone({ area_code: '86', mobile })) refuse(400, 'NOT_FOUND_USER', '该手机号还不是会员')
    // Looks through the staff of all partners, so a member can't be on two teams.
    if ([...staff.keys()].some((one) => one.mobile === mobile))
      refuse(400, 'ALREADY_STAFF', '该会员已在销售团队中')
    add(partner, { username, mobile, sex: Number(sex), created_at: serverTime(now()) })
    // `add` has just raised `lastId`, and nothing can run in between, so this is the id of the new
    // record.
    return { id: lastId }
  })

  post<SalesMember>('crm/partner/sale/update', ({ member, body: { id, username, sex } }) => {
    if (!username?.trim()) refuse(400, 'INVALID_NAME', '请输入姓名')
    // Changes the record in place. A new object would be a new key in `staff` and would lose its
    // owner.
    return Object.assign(findStaff(member, id), { username, sex: Number(sex) })
  })

  post('crm/partner/sale/delete', ({ member, body }) => ({
    success: staff.delete(findStaff(member, body.id)),
  }))

  return { staffOf }
}
