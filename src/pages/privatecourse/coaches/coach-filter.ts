/*
 * Holds the choices of the coach list's filter and turns them into the server's query. The page
 * stores positions in the lists, and `filterQuery` looks up or drops the values behind them.
 */
import type { CoachListQuery } from '@/api/PrivateCourseApi'
import { classModes } from '@/api/records/coaching'
import type { Id } from '@/api/types'
import { sameId } from '@/utils/ids'
import citydata from '../static/citydata.json'

/** Each by its position in the lists below; the first of a list filters nothing. */
export interface CoachFilter {
  isOffline: boolean
  keyword: string
  gender: number
  classMode: number
  province: number
  directionId?: Id
  /** Longitude first. */
  memberPoint?: string
}

export const genders = ['全部', '男', '女']

export const offlineModes = [
  { name: '全部', class_mode: '2,3' },
  { name: '上门', class_mode: classModes.atHome },
  { name: '到店', class_mode: classModes.inStore },
] as const

/**
 * The whole country goes in front, so each entry of `citydata` sits one place further on.
 */
export const provinces = [{ pid: '', fullname: '全国' }, ...citydata]

/** One that isn't listed filters nothing. */
export function provinceIndex(id: Id) {
  // `findIndex` gives -1 for an unknown id, which becomes 0, the whole country.
  const index = provinces.findIndex(({ pid }) => sameId(pid, id))
  return Math.max(index, 0)
}

/**
 * Online, the chosen position is ignored; offline, position 0 asks for both modes as `2,3`.
 */
export const classModeOf = ({ isOffline, classMode }: CoachFilter) =>
  isOffline ? offlineModes[classMode]!.class_mode : classModes.online

export const filterQuery = (filter: CoachFilter): Omit<CoachListQuery, 'hall_id'> => ({
  keyword: filter.keyword || undefined,
  member_point: filter.memberPoint,
  class_direction: filter.directionId,
  gender: filter.gender || undefined,
  class_mode: classModeOf(filter),
  province: (filter.isOffline && provinces[filter.province]?.pid) || undefined,
})
