import { place, type Position } from '@/platform/place/place'
import type { ServiceError } from '@/platform/service'
import { storage } from '@/shell'
import { offerSettings } from './use-location'

export function useLocationCheck() {
  /** The position for a Chinese map. Without one, the member is shown the way to the settings. */
  async function getCurrentLocation(): Promise<Position | undefined> {
    try {
      const position = await place.position({ system: 'gcj02' })
      storage.remove('refuse_permissions')
      return position
    } catch (error) {
      void offerSettings(error as ServiceError)
    }
  }
  return { getCurrentLocation }
}
