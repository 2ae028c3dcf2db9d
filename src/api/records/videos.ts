import type { Amount, Id } from '../types'
import type { PlayRendition } from './renditions'

export interface RecordedVideo {
  id: number
  title: string
  image?: string | null
  /** Hours, minutes and seconds. */
  duration?: string | null
  /** The count that is shown is the sum of both. */
  play_count?: number
  view_count?: number
  comments_count?: number
  is_free?: boolean
  /** For certain members only. */
  is_internal?: boolean
  coach_id?: number | null
  coach_name?: string | null
  coach_avatar?: string | null
  /** HTML. */
  content?: string | null
  /** Video points that one viewing costs. */
  points: number
  is_collection?: boolean
  collection_number?: number
  created_at?: string | null
}

export interface VideoComment {
  id: number
  content?: string | null
  created_at: string
  updated_at: string
  member?: { name?: string | null; avatar?: string | null } | null
  /** The studio's replies. */
  comments?: VideoComment[] | null
}

/** A genre, a coach or a category to list videos by. */
export interface VideoSubject {
  id: number
  name: string
}

export type VideoTagName = 'playback' | 'novice' | 'work' | 'staff' | 'recommend'

export interface VideoTags {
  categoryTag?: {
    id?: number
    /** With `authorization` the member may watch it. */
    children?: (VideoSubject & { authorization: boolean })[] | null
  } | null
  position?: VideoSubject[] | null
}

export const playCodes = { mayWatch: 1, costsPoints: -1, needsRecharge: -2 } as const

/** Said wherever a member is about to spend on points. */
export const rentalNote = '付费视频的观看服务周期默认为48小时，超时将需要重新消耗点数进行点播，请及时观看！'

export interface PaymentVerifyResult {
  /** One of `playCodes`. */
  code: number
  points: number
  /** Until when the video can be watched once it is paid. */
  due_time?: string | null
  playList?: PlayRendition[] | null
}

export const watchStatuses = { watching: 0, completed: 1, abandoned: 2 } as const
export type WatchStatus = (typeof watchStatuses)[keyof typeof watchStatuses]

export interface WatchRecord {
  video_id: Id
  /** "YYYY-MM-DD HH:mm:ss", local time. */
  start_watch_time: string
  end_watch_time?: string
  watch_channel: 'app'
  /** A last record that says "watching" keeps the place for the rest of the day. */
  status: WatchStatus
  /** Seconds: the place in the video, and the time really played. */
  schedule_time: number
  watch_time: number
}

/** Where the member stopped today; without an `id` there is no such place. */
export interface PausedWatch {
  id?: number
  start_watch_time: string
  schedule_time: Amount
  watch_time: Amount
}

/** A video in a list of what the member has watched or bought. */
export interface VideoEntry {
  id: number
  video_id: number
  video_info?: Pick<RecordedVideo, 'title' | 'image' | 'duration'> | null
}

export interface PlayHistory {
  today?: VideoEntry[] | null
  week?: VideoEntry[] | null
  earlier?: VideoEntry[] | null
}

/** The member's account on the site of the studio's older brand. */
export interface FormerAccount {
  /** 1 carried over already, -1 nothing to carry over. */
  is_sync: number
  account?: { points?: number | null; remaining_days?: number | null } | null
}
