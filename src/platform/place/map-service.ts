import { appConfig } from '@/config/app'
import { request } from '@/shell/http'
import { ServiceError } from '../service'

export interface Position {
  latitude: number
  longitude: number
}

export interface NamedPlace extends Position {
  name: string
  address: string
}

interface PointOfInterest extends Record<'name' | 'pname' | 'cityname' | 'adname' | 'address', string> {
  /** Longitude first. */
  location: string
}

export const zoom = 16

const addressOf = (path: string, query: Record<string, string>) =>
  `${appConfig.mapUrl}v3/${path}?${new URLSearchParams({ ...query, key: appConfig.mapKey })}`

export const locationOf = ({ longitude, latitude }: Position) => `${longitude},${latitude}`

/** One question to the map's web service. */
export async function ask(path: string, query: Record<string, string>): Promise<Record<string, unknown>> {
  const { data } = await request({ url: addressOf(path, query) })
  const answer = data as { status?: string; info?: string }
  if (answer?.status !== '1') throw new ServiceError('map', answer?.info ?? '地图服务没有回应')
  return answer
}

/** The address of a picture of the map, with a pin in its middle. */
export function mapPicture(centre: Position, width: number, height: number) {
  const location = locationOf(centre)
  const size = `${width}*${height}`
  return addressOf('staticmap', {
    location,
    size,
    zoom: `${zoom}`,
    scale: '2',
    markers: `mid,,A:${location}`,
  })
}

/** The places around a position, the nearest first; with `keywords`, those that they name, wherever they are. */
export async function findPlaces(centre: Position, keywords = ''): Promise<NamedPlace[]> {
  const { pois } = await ask(keywords ? 'place/text' : 'place/around', {
    location: locationOf(centre),
    keywords,
  })
  return (pois as PointOfInterest[]).map(({ name, location, pname, cityname, adname, address }) => {
    const [longitude = NaN, latitude = NaN] = location.split(',').map(Number)
    // The largest cities are their own provinces.
    const region = [...new Set([pname, cityname, adname])].join('')
    return { name, address: `${region}${address}${name}`, longitude, latitude }
  })
}
