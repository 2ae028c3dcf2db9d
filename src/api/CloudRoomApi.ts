import { memberRequest } from '@/ums'
import type { CourseFee, GroupConfig, RoomEnterResult } from './records/rooms'
import { inHall } from './scope'
import type { Id } from './types'

const urls = {
  cloudRoomEnter: 'cloudroom/room/enter',
  getRoomInfo: 'cloudroom/room/info',
  setRoomState: 'cloudroom/room/setroomstate',
  getCourseFee: 'hall/course/member/coach-course-plan/get-course-fee',
  getCoursewareById: 'cloudroom/room/courseware/detail',
  getRecordingState: 'cloudroom/room/recording-state',
  recordingStart: 'cloudroom/room/recording-start',
  recordingStop: 'cloudroom/room/recording-stop',
}

/** Live class rooms. */
export const cloudRoomApi = {
  urls,

  /** `im` asks for a signature for the room's chat too. */
  cloudRoomEnter: (body: { room_id: Id; im?: true }) =>
    memberRequest.post<RoomEnterResult>(urls.cloudRoomEnter, body),
  getRoomInfo: (roomId: Id) => memberRequest.read<RoomInfo>(urls.getRoomInfo, { room_id: roomId }),
  startLive: (roomId: Id) => memberRequest.post(urls.setRoomState, { room_id: roomId, status: 1 }),
  endLive: (roomId: Id) => memberRequest.post(urls.setRoomState, { room_id: roomId, status: 0 }),
  /** Takes the whole state: what is left out is lost. */
  setRoomState: (body: GroupConfig & { room_id: Id }) => memberRequest.post(urls.setRoomState, body),
  /** No `read`, whose failure offers to open the page anew: that would end the class which asks. */
  getCourseFee: (coursePlanId: Id, hallId: Id) =>
    memberRequest.post<CourseFee | null>(inHall(urls.getCourseFee, hallId), { course_plan_id: coursePlanId }),
  getCoursewareById: (id: Id) =>
    memberRequest.get<Courseware | null>(urls.getCoursewareById, { params: { id } }),
  getRecordingState: ({ room_id }: { room_id: Id }) =>
    memberRequest.get<RecordingState | null>(urls.getRecordingState, { params: { room_id } }),
  recordingStart: (body: { room_id: Id; media_id: number }) => memberRequest.post(urls.recordingStart, body),
  recordingStop: (body: { room_id: Id }) => memberRequest.post(urls.recordingStop, body),
}

export interface RoomInfo {
  /** When the chat of the class closes, in Unix seconds. */
  room_info: { im_group_expires: number }
}

export interface Courseware {
  /** Its pages, in the order in which they are shown. */
  content?: CoursewarePage[] | null
}

export interface CoursewarePage {
  file_url_path: string
  /** "image" or "video" */
  type: string
  cover_path?: string | null
}

export interface RecordingState {
  recording?: boolean | null
  /** By the member who asks. */
  self_recording?: boolean | null
}
