/** Where a private class is held. */
export const classModes = { online: 1, atHome: 2, inStore: 3 } as const
export type ClassMode = (typeof classModes)[keyof typeof classModes]

/** A place that was picked on the map: a coach's, a venue's or a member's. */
export interface MapAddress {
  /** The region, a blank and `address`. */
  full_address?: string | null
  /** The detail line: estate, house, door. */
  address?: string | null
  latitude?: number | null
  longitude?: number | null
  /** Longitude first. */
  longitude_latitude?: string | null
  province_id?: number | null
  city_id?: number | null
  area_id?: number | null
}

/** A venue in which a coach gives private classes. */
export interface StoreAddress extends MapAddress {
  /** Given by the server: a venue that isn't saved yet has none. */
  key?: string
  name?: string | null
  /** 1 takes bookings, -1 doesn't. */
  status: number
}

export interface ClassModeSetting {
  class_mode?: ClassMode[] | null
  coach_address?: MapAddress | '' | null
  /** An empty list isn't missing: the coach has set that there is no venue. */
  store_address?: StoreAddress[] | '' | null
}
