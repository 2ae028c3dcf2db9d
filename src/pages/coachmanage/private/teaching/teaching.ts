/*
 * Turns the server's setting into what the page edits and back again, and names what is missing
 * before it is saved. `teachingOf` splits addresses and `settingOf` joins them, so a change to one
 * needs its counterpart in the other. `hasAddress` and `hasVenues` decide from the chosen modes
 * which addresses are sent.
 */
import {
  classModes,
  type ClassMode,
  type ClassModeSetting,
  type MapAddress,
  type StoreAddress,
} from '@/api/records/coaching'
import { joinAddress, splitAddress } from '@/utils/address'

/** A setting as the page shows and edits it: each `full_address` is the region alone. */
interface Teaching {
  modes: ClassMode[]
  address: MapAddress
  venues: StoreAddress[]
}

export const allModes = Object.values(classModes)

/**
 * Modes are compared as numbers and come out in the order of `allModes`; a value not found there
 * is dropped. Without a setting there are no modes and no venues.
 */
export const teachingOf = (setting?: ClassModeSetting | null): Teaching => ({
  modes: allModes.filter((mode) => setting?.class_mode?.map(Number).includes(mode)),
  address: splitAddress(setting?.coach_address || {}),
  venues: (setting?.store_address || []).map(splitAddress),
})

export const hasVenues = ({ modes }: Teaching) => modes.includes(classModes.inStore)
export const hasAddress = ({ modes }: Teaching) => modes.some((mode) => mode !== classModes.online)

export const addressText = ({ full_address, address }: MapAddress) => `${full_address ?? ''}${address ?? ''}`

export const settingOf = (teaching: Teaching): ClassModeSetting => ({
  class_mode: teaching.modes,
  ...(hasAddress(teaching) && { coach_address: joinAddress(teaching.address) }),
  ...(hasVenues(teaching) && { store_address: teaching.venues.map(joinAddress) }),
})

/** What is missing, in words for the coach. */
export function lackOf(teaching: Teaching) {
  // A coach who teaches only online, or has chosen no mode yet, is asked for no address.
  if (!hasAddress(teaching)) return
  if (!teaching.address.full_address) return '请选择所在地区'
  if (!teaching.address.address) return '请输入详细地址'
}

export function lackOfVenue({ name, full_address, address }: StoreAddress) {
  if (!name) return '请输入场地名称'
  if (!full_address) return '请选择地区'
  if (!address) return '请输入详细地址'
}
