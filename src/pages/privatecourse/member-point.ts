import { place } from '@/platform/place/place'

/** Where the member is, longitude first, as the server takes it for distances. Nothing when the phone doesn't say. */
export async function memberPoint() {
  const position = await place.position({ system: 'wgs84' }).catch(() => undefined)
  return position && `${position.longitude},${position.latitude}`
}
