import { place } from '@/platform/place/place'

/** Shows a point on the map: its longitude, a comma and its latitude. */
export async function openMapAt(point: string | null | undefined, name: string | null | undefined) {
  const [longitude = NaN, latitude = NaN] = (point ?? '').split(',').map(Number)
  await place.open({ latitude, longitude, name: name ?? '' })
}
