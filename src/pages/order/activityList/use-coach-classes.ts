/*
 * Lists the coach's activity classes and gives each a single button, whose label also decides what
 * a tap does. A class goes from signing in to its room and, once it is over, to its discussion.
 * Signing in refreshes the list, and the fresh record then brings the next label.
 */
import { reactive, ref } from 'vue'
import { activityApi } from '@/api/ActivityApi'
import { bookingApi } from '@/api/BookingApi'
import type { CoachActivityClass } from '@/api/records/activities'
import { useBusy } from '@/hooks/asking/use-busy'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { enterRoom, openClassInfo } from '@/hooks/enter-room'
import { openChatConversation } from '@/hooks/open-chat-conversation'
import { screen } from '@/platform/screen'
import { onPullDownRefresh, onShow, toast } from '@/shell'
import { isSignInOpen } from '@/utils/activity-status'
import { isToCome } from '@/utils/time'
import { loadingText } from '../online-classes'

/** The one button of a class. */
export function buttonOf({ check_time, is_course_over, start_time, end_time }: CoachActivityClass) {
  // Once the coach has signed in, the times no longer matter and the button stays open.
  if (check_time) return { label: is_course_over ? '进入讨论' : '进入课堂', isClosed: false } as const
  return { label: '签到', isClosed: !(isSignInOpen(start_time) && isToCome(end_time)) } as const
}

function enterClass(lesson: CoachActivityClass) {
  const { class_room_id: room, coach_name, title, start_time: start, end_time: end } = lesson
  return enterRoom({
    room,
    route: '/pages/room/open-class',
    query: { courseware_id: lesson.options?.courseware_id || lesson.courseware_id || '' },
    courseInfo: {
      ...openClassInfo({ classroom_id: room, course_name: title, coach_name, start, end }),
      is_activity_course: true,
    },
    // The room's own welcome goes first, even an empty one; the lesson's fills in only for null or
    // undefined.
    options: (given) => ({ ...given, welcome: given?.welcome ?? lesson.welcome ?? '' }),
    wait: 1500,
    loading: loadingText,
  })
}

/** The live classes of activities that the coach teaches. */
export function useCoachClasses() {
  const type = ref<number>()
  const classes = usePagedList((page) => bookingApi.getEventCourseList({ size: 10, page, type: type.value }))
  onPullDownRefresh(classes.refresh)
  onShow(() => screen.keepOn(false))

  // A failure still reaches the caller after the refresh, and the success toast is skipped.
  async function signIn({ id, coach_id, stage_id, course_id }: CoachActivityClass) {
    try {
      await activityApi.coachSign({ activity_id: id, coach_id, stage_id, course_id })
      toast('签到成功')
    } finally {
      // Also after a failure: a lost one may have arrived.
      await classes.refresh()
    }
  }

  // The keys must match the labels of buttonOf letter for letter, as press looks the action up by
  // label.
  const actions = {
    签到: signIn,
    进入课堂: enterClass,
    进入讨论: (lesson: CoachActivityClass) => openChatConversation(lesson.class_room_id, loadingText),
  }
  const [, once] = useBusy()
  // The label is worked out at the tap, so a class that has ended since it was drawn leads to its
  // discussion only if its record says so.
  const press = (lesson: CoachActivityClass) => once(async () => actions[buttonOf(lesson).label](lesson))

  return reactive({ type, classes, press })
}
