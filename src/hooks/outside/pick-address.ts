import type { MapAddress } from '@/api/records/coaching'
import { place, type Position } from '@/platform/place/place'
import { withoutEnding } from '@/utils/address'
import { createLogger } from '@/utils/log'
import { useLocation } from './use-location'

const log = createLogger('Place')

const rounded = (degrees: number) => Number(degrees.toFixed(6))

/**
 * Lets the member pick a place on the map, and writes it into the address of a form. The ids of the old region go
 * at once; those of the new one follow when the map has named them. Nothing changes when no place is picked.
 */
export async function pickAddress(form: MapAddress, centre?: Position) {
  const picked = await place.choose(centre).catch((error) => void log.error('The map did not open:', error))
  if (!picked) return

  const point = { latitude: rounded(picked.latitude), longitude: rounded(picked.longitude) }
  const longitude_latitude = `${point.longitude},${point.latitude}`
  Object.assign(form, {
    ...point,
    longitude_latitude,
    address: picked.name,
    full_address: withoutEnding(picked.address, picked.name),
    province_id: undefined,
    city_id: undefined,
    area_id: undefined,
  })

  const region = await useLocation()
    .parseAddressByLocation(point)
    .catch((error) => void log.error('The region of a place is not known:', error))
  if (!region || form.longitude_latitude !== longitude_latitude) return
  form.province_id = Number(region.province_id)
  form.city_id = Number(region.city_id)
  form.area_id = Number(region.area_id)
}
