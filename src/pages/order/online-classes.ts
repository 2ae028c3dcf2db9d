import type { RoomInfo } from '@/api/CloudRoomApi'
import type { CoachActivityClass } from '@/api/records/activities'
import type { ManagerCoursePlan } from '@/api/records/workbench'
import { isCamp } from '@/utils/activity-texts'
import { formatTime } from '@/utils/time'

/** A small class of the timetable, or the class of an activity. */
export type OnlineClass = ManagerCoursePlan | CoachActivityClass

export const isOfActivity = (lesson: OnlineClass): lesson is CoachActivityClass => !!lesson.type

export const smallClassLabel = '线上小班课'

/** What the staff's pages say while they open a class's room or its chat. */
export const loadingText = '房间信息加载中…'

export const isChatOpen = ({ im_group_expires }: RoomInfo['room_info']) =>
  im_group_expires * 1000 > Date.now()

const timeLine = (start: string, end: string) =>
  `${formatTime(start, 'YYYY-MM-DD HH:mm')}-${formatTime(end, 'HH:mm')}`

/** What a card shows of either kind. */
export function cardOf(lesson: OnlineClass) {
  if (!isOfActivity(lesson)) {
    return {
      picture: lesson.coach_avatar,
      name: lesson.course_name,
      time: timeLine(lesson.start_at, lesson.end_at),
    }
  }
  const name = isCamp(lesson) ? lesson.course_title : lesson.title
  return { picture: lesson.image_urls?.[0], name, time: timeLine(lesson.start_time, lesson.end_time) }
}
