import { memberRequest } from '@/ums'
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
  getRoomInfo: (roomId: Id) => memberRequest.post<RoomInfo>(urls.getRoomInfo, { room_id: roomId }),
  startLive: (roomId: Id) => memberRequest.post(urls.setRoomState, { room_id: roomId, status: 1 }),
  endLive: (roomId: Id) => memberRequest.post(urls.setRoomState, { room_id: roomId, status: 0 }),
  /** Takes the whole state: what is left out is lost. */
  setRoomState: (body: object) => memberRequest.post(urls.setRoomState, body),
  getCourseFee: (coursePlanId: Id, hallId: Id) =>
    memberRequest.post(inHall(urls.getCourseFee, hallId), { course_plan_id: coursePlanId }),
  getCoursewareById: (id: Id) => memberRequest.get(urls.getCoursewareById, { params: { id } }),
  getRecordingState: ({ room_id }: { room_id: Id }) =>
    memberRequest.get(urls.getRecordingState, { params: { room_id } }),
  recordingStart: (body: { room_id: Id; media_id: number }) => memberRequest.post(urls.recordingStart, body),
  recordingStop: (body: { room_id: Id }) => memberRequest.post(urls.recordingStop, body),
}

export interface RoomEnterResult {
  /** The member's id in the room and its chat; missing when the member may not enter. */
  user_id?: string
  user_sig: string
  hall_id?: number
  room_options?: object
}

export interface RoomInfo {
  /** When the chat of the class closes, in Unix seconds. */
  room_info: { im_group_expires: number }
}
