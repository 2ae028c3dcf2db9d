import type { Hall } from '@/api/records/classes'
import { apps } from '@/platform/apps'
import { place } from '@/platform/place/place'
import { actionSheet } from '@/shell'

/** Offers phone numbers and calls the chosen one. */
export async function offerCall(...numbers: string[]) {
  const chosen = await actionSheet({ items: numbers })
  if (chosen !== null) await apps.call(numbers[chosen]!)
}

export const callStudio = ({ phone, phone_ext }: Pick<Hall, 'phone' | 'phone_ext'>) =>
  offerCall(...[...(phone_ext ?? '').split(','), phone ?? ''].filter(Boolean))

/** Shows the way to a studio that has a position. */
export async function openStudioMap({ longitude_latitude, address }: Hall) {
  const [latitude = NaN, longitude = NaN] = (longitude_latitude ?? '').split(',').map(Number)
  await place.open({ latitude, longitude, name: address ?? '' })
}
