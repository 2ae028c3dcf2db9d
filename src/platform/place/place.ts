import { phone } from '@/shell'
import { showLayer } from '../layers/layer'
import { whileAsking } from '../permissions'
import { service, ServiceError } from '../service'
import { ask, locationOf, type NamedPlace, type Position } from './map-service'

export type { Position }

export interface Regeocode {
  formatted_address: string
  addressComponent: { adcode: string; district?: string; streetNumber?: { street?: string } }
}

export interface Place {
  /**
   * Chinese maps count in gcj02, satellites in wgs84. Rejects with the code `refused` when the member doesn't
   * allow it.
   */
  position(options: { system: 'gcj02' | 'wgs84'; timeout?: number }): Promise<Position>
  /** What `position` asks of the phone: in wgs84. */
  locate(timeout: number): Promise<Position>
  /** Lets the member pick a place on the map; null when they leave without. Its address ends with its name. */
  choose(centre?: Position): Promise<NamedPlace | null>
  /** Shows a place on the map. */
  open(place: Position & { name: string; address?: string }): Promise<void>
  /** The address of a position in gcj02; with what lies around it by `extensions`. */
  regeo(position: Position & { extensions?: 'all' }): Promise<Regeocode>
  /** The area code of the city that the phone's network stands in. */
  ipCity(): Promise<string>
}

/** The code of a position that the member didn't allow. */
export const refused = 22

function locate(timeout: number) {
  return new Promise<Position>((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve(coords),
      ({ code }) =>
        reject(
          code === 1 ? new ServiceError(refused, '未授权定位') : new ServiceError('no-position', '定位失败'),
        ),
      { timeout, enableHighAccuracy: true, maximumAge: 60_000 },
    ),
  )
}

/** Where the map opens for somebody whose position isn't known. */
const shanghai = { latitude: 31.2304, longitude: 121.4737 }

export const place = service<Place>({
  async position({ system, timeout = 10_000 }) {
    if (!phone.locationAllowed) throw new ServiceError(refused, '未授权定位')
    const { latitude, longitude } = await whileAsking(
      'android.permission.ACCESS_FINE_LOCATION',
      (): Promise<Position> => place.locate(timeout),
    )
    if (system === 'wgs84') return { latitude, longitude }
    const { default: gcoord } = await import('gcoord')
    const [lng, lat] = gcoord.transform([longitude, latitude], gcoord.WGS84, gcoord.GCJ02)
    return { latitude: lat!, longitude: lng! }
  },
  locate,

  choose: (centre = shanghai) => showLayer<NamedPlace>(() => import('./PlaceChooser.vue'), { centre }),

  async open(place) {
    await showLayer(() => import('./MapScreen.vue'), { place })
  },

  async regeo({ extensions, ...position }) {
    const { regeocode } = await ask('geocode/regeo', {
      location: locationOf(position),
      ...(extensions && { extensions }),
    })
    if (!(regeocode as Regeocode | undefined)?.addressComponent) throw new ServiceError('map', '没有找到地址')
    return regeocode as Regeocode
  },

  async ipCity() {
    const { adcode } = await ask('ip', { output: 'JSON' })
    // Outside the country the service answers with an empty list.
    return typeof adcode === 'string' ? adcode : ''
  },
})
