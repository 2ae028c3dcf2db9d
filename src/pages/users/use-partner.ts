import { storage } from '@/shell'

/**
 * The partner who sent a new member here, as logins and registrations tell the server of them, together with the
 * city. Nothing waits for the city.
 */
export function usePartner() {
  const partner_id = storage.get<string>('partner_member_id')
  if (!partner_id) return {}

  const biz_params = { partner_id, city_id: '' }
  import('@/platform/place/place')
    .then(async ({ place }) => (biz_params.city_id = await place.ipCity()))
    .catch(() => {})
  return { biz_params }
}
