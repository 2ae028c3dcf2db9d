import type { Lesson } from '@/api/records/activities'
import { formatTime } from '@/utils/time'

/** "2024.05.06 (周一) 19:00-20:00" */
export const lessonTime = ({ start_time, end_time }: Lesson) =>
  `${formatTime(start_time, 'YYYY.MM.DD (ddd) HH:mm')}-${formatTime(end_time, 'HH:mm')}`
