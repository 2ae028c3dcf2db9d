/*
 * Reads and changes where a private coach is based and the venues they teach in. What the app
 * sends passes through `readAddress` and `readVenue`, which refuse incomplete data and bring the
 * rest into the stored form. Reading answers with an empty object outside the private
 * organisation, while both changes go through `privateCoachOf`.
 */
import type { ClassModeSetting, MapAddress, StoreAddress } from '../../../src/api/records/coaching.ts'
import { refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import type { Address, Venue } from '../data/teaching.ts'
import { privateOrgId } from '../roster.ts'
import { access } from './access.ts'

/**
 * Coordinates are compared with null because 0 is a valid longitude or latitude. Region ids that
 * are missing or not numeric become 0.
 */
function readAddress({ full_address, address, longitude, latitude, ...region }: MapAddress): Address {
  if (!full_address || !address || longitude == null || latitude == null)
    refuse(400, 'INVALID_ADDRESS', '地址不完整，请重新选择')
  return {
    full_address,
    address,
    longitude,
    latitude,
    longitude_latitude: `${longitude},${latitude}`,
    province_id: Number(region.province_id) || 0,
    city_id: Number(region.city_id) || 0,
    area_id: Number(region.area_id) || 0,
  }
}

/**
 * Only -1, as a number or as text, gives -1; a missing status counts as 1.
 */
const readStatus = (status: unknown) => (Number(status) === -1 ? -1 : 1)

/**
 * A venue that comes with its key keeps it, so later status changes still find it; a new one is
 * given a random key.
 */
const readVenue = (venue: StoreAddress): Venue => ({
  ...readAddress(venue),
  key: venue.key ?? crypto.randomUUID(),
  name: venue.name || refuse(400, 'NO_NAME', '请输入场地名称'),
  status: readStatus(venue.status),
})

/** Where a coach is based, and the venues in which they teach. Their modes are the studio's to change. */
export function setting({ get, post, use }: Studio) {
  const { inOrg, privateCoachOf } = use(access)

  get('hall/course/member/coach/get-class-mode-setting', (call): { setting?: ClassModeSetting } => {
    const { coach, orgId } = inOrg(call)
    if (orgId !== privateOrgId) return {}
    return { setting: { class_mode: coach.modes, coach_address: coach.address, store_address: coach.venues } }
  })

  post<ClassModeSetting>('hall/course/member/coach/class-mode-setting', (call) => {
    const coach = privateCoachOf(call)
    const { coach_address, store_address } = call.body
    const address = coach_address ? readAddress(coach_address) : coach.address
    // An omitted list keeps the present venues, but an empty one removes them all. Address and
    // venues are both read before the coach is touched, so one bad venue refuses the whole change.
    const venues = store_address ? store_address.map(readVenue) : coach.venues
    Object.assign(coach, { address, venues })
    return { success: true }
  })

  post('hall/course/member/coach/store-address-status', (call) => {
    const venue =
      privateCoachOf(call).venues.find(({ key }) => key === call.body.store_key) ??
      refuse(400, 'VENUE_NOT_FOUND', '场地不存在')
    venue.status = readStatus(call.body.status)
    return { success: true }
  })
}
