/*
 * Sets out how each of the demo's coaches teaches: modes, address, venues and prices. The records
 * are tied together by ids and keys alone: coaches by the outer keys, courses by the keys of
 * `prices`, venues by the keys of `inStore`. Addresses are made by `addressAt`, and `venue` adds
 * to one what makes it a place to teach.
 */
import type { ClassMode, MapAddress, StoreAddress } from '../../../src/api/records/coaching.ts'

/**
 * Makes each field of `MapAddress` required and rules out null, so an incomplete demo address
 * fails to compile.
 */
export type Address = { [Field in keyof MapAddress]-?: NonNullable<MapAddress[Field]> }
export type Venue = Address & Pick<StoreAddress, 'status'> & { key: string; name: string }

/** What a coach asks for a course, in cents. Where a price is missing, `usual` holds. */
export interface Prices {
  usual: number
  atHome?: number
  /** By the keys of the venues. */
  inStore?: Record<string, number>
}

/** How, where and for how much a coach gives private classes. */
export interface Teaching {
  /** 1 male, 2 female. */
  gender: number
  modes: ClassMode[]
  address?: Address
  /**
   * A key under `inStore` has to match the `key` of one of these venues. The compiler doesn't
   * check that, as both are plain strings.
   */
  venues: Venue[]
  /** By the ids of the courses. */
  prices: Record<number, Prices>
}

/**
 * `point` has the longitude first. The wider ids come from the area's by clearing digits: 310106
 * gives city 310100 and province 310000. A missing coordinate becomes 0, but text that is no
 * number becomes NaN.
 */
export function addressAt(region: string, address: string, point: string, area_id: number): Address {
  const [longitude = 0, latitude = 0] = point.split(',').map(Number)
  return {
    full_address: `${region} ${address}`,
    address,
    longitude,
    latitude,
    longitude_latitude: point,
    province_id: Math.floor(area_id / 10_000) * 10_000,
    city_id: Math.floor(area_id / 100) * 100,
    area_id,
  }
}

/**
 * Copies the address's fields into the venue itself, so venues that share an address remain
 * separate objects with a name and status of their own.
 */
const venue = (key: string, name: string, address: Address, status = 1) => ({ key, name, status, ...address })

/**
 * Shared by several coaches, both as their own address and as that of a venue, so a change here
 * shows in all of them.
 */
const jingan = addressAt('上海市静安区南京西路', '1266号3层', '121.4486,31.2291', 310106)
const riverside = addressAt('上海市徐汇区龙腾大道', '2350号1层', '121.4589,31.1836', 310104)
const loft = addressAt('上海市黄浦区人民大道', '梧桐里12号', '121.4712,31.2278', 310101)
const westLake = addressAt('浙江省杭州市西湖区曙光路', '122号', '120.1339,30.2652', 330106)

/** By the ids of the coaches. */
export const demoTeaching: Record<number, Teaching> = {
  1: {
    gender: 2,
    modes: [1, 2, 3],
    address: addressAt('上海市静安区南京西路', '静安别墅36号', '121.4553,31.2296', 310106),
    venues: [
      venue('jingan', '静安店私教室', jingan),
      venue('riverside', '徐汇滨江店私教室', riverside),
      venue('loft', '梧桐里工作室', loft, -1),
    ],
    prices: {
      1: { usual: 30000, atHome: 42000, inStore: { jingan: 36000, riverside: 34000 } },
      2: { usual: 32000, atHome: 45000 },
      4: { usual: 19900 },
    },
  },
  2: { gender: 2, modes: [1], venues: [], prices: { 4: { usual: 19900 }, 1: { usual: 26000 } } },
  3: {
    gender: 2,
    modes: [1, 3],
    address: riverside,
    venues: [venue('riverside', '徐汇滨江店器械室', riverside)],
    prices: { 3: { usual: 24000, inStore: { riverside: 32000 } }, 2: { usual: 30000 } },
  },
  4: {
    gender: 2,
    modes: [2, 3],
    address: westLake,
    venues: [venue('west-lake', '西湖店空中教室', westLake)],
    prices: { 1: { usual: 28000, atHome: 38000 } },
  },
  5: {
    gender: 1,
    modes: [1, 2, 3],
    address: loft,
    venues: [venue('jingan', '静安店理疗室', jingan)],
    prices: { 2: { usual: 36000, atHome: 48000, inStore: { jingan: 40000 } } },
  },
  6: {
    gender: 2,
    modes: [1, 2],
    address: jingan,
    venues: [],
    prices: { 5: { usual: 32000, atHome: 40000 } },
  },
}
