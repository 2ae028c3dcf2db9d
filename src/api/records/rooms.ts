/** Who somebody is in a live class. The server gives the role; it stands in the member's field `UserType`. */
export const liveRole = {
  COACH: '1',
  TEACHING_ASSISTANT: '2',
  MEMBER: '3',
  VISIT: '4',
  MANAGER: '5',
} as const
export type LiveRole = (typeof liveRole)[keyof typeof liveRole]

/** Those who may start and end a class, and silence its members. */
export const isHost = (role: string | undefined) =>
  role === liveRole.COACH || role === liveRole.TEACHING_ASSISTANT || role === liveRole.MANAGER

/** Those who stand in the lists of a class: who has a part in it, but no manager, who looks in unseen. */
export const isSeen = (role: string | undefined) => !!role && role !== liveRole.MANAGER

export interface RoomState {
  /** Members and visitors keep their microphones off. */
  muteAudio: boolean
  muteVideo: boolean
  /** 0 preparing, 1 live, 4 overtime. */
  status: number
}

/** What has the large stage of an open class: the coach or the courseware. */
export type RoomMode = 'live' | 'slide'
export type StageSize = 'large' | 'small'

/** What the stages of an open class show. */
export interface MettingState {
  slideIndex: number
  roomMode: RoomMode
  /** A member is on show beside the coach. */
  showUser: boolean
  showUserId: string
  /** The stage that the member on show has. */
  userPosition: StageSize
}

/** What is posted as the room's state, and comes back in the field `GroupConfig` of its chat group. */
export type GroupConfig = RoomState & Partial<MettingState>

export interface RoomOptions {
  /** A manager may record the screen. */
  allow_recording?: boolean | number | null
  /** Greets the class until somebody writes. The text "null" means none. */
  welcome?: string | null
}

export interface RoomEnterResult {
  /** The member's id in the room and its chat; missing when the member may not enter. */
  user_id?: string | null
  /** Lets that id into chat and into the room. */
  user_sig: string
  hall_id?: number | string | null
  room_options?: RoomOptions | null
}

/** A class as its room shows it. Each way in hands over what it knows. */
export interface RoomCourseInfo {
  course_name?: string | null
  coach_name?: string | null
  date?: string | null
  /** "18:30" */
  start_time?: string | null
  end_time?: string | null
  /** With the date: what the room counts down to. */
  start_at?: string | null
  end_at?: string | null
  /** 2, a private class, is sent in a finer picture. */
  course_type?: number | null
  type?: number | '' | null
  /** Ends without the question about the coach's fee. */
  is_activity_course?: boolean
  thumb_url?: string | null
}

export interface CourseFee {
  sign_number?: number | null
  experience_member?: number | null
  course_fee?: number | string | null
  /** By the studio. */
  is_confirmed?: boolean | null
}
