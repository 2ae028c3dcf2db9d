/*
 * Takes a tap on an online class through admission and then into its room or chat. The server is
 * asked first, and a refusal is explained and ends the tap. After that the kind of class decides:
 * activity classes use the open-class route and their own chat path, small classes the manager's
 * route and a chat that is checked for expiry. One busy guard covers the taps on all classes of
 * the page.
 */
import { bookingApi, type Admission } from '@/api/BookingApi'
import { cloudRoomApi } from '@/api/CloudRoomApi'
import type { CoachActivityClass } from '@/api/records/activities'
import type { RoomOptions } from '@/api/records/rooms'
import { tellRefusal } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { enterRoom, openClassInfo } from '@/hooks/enter-room'
import { openChatConversation } from '@/hooks/open-chat-conversation'
import { explain, toast, usePage, withLoading } from '@/shell'
import { isChatOpen, isOfActivity, loadingText, type OnlineClass } from '../online-classes'

/** The server's answer to somebody who has a place of their own in the class. */
const useOwnEntrance = 'member go in from the class entrance'

/**
 * The dialog is awaited, so the tap stays busy until the member has read it.
 */
async function explainRefusal(error: { errCode?: string; message: string }) {
  if (error.errCode !== useOwnEntrance) return tellRefusal(error)
  await explain(error.message)
}

/** Leads a manager or an inspector into a class: into its room while it is to come, else into its chat. */
export function useLookIn() {
  const page = usePage()
  const [, once] = useBusy()

  /** Nothing when they aren't let in, or have left meanwhile. */
  async function askAdmission(lesson: OnlineClass): Promise<Admission | undefined> {
    // An activity class is named by its activity, stage and course, a small class by its course
    // plan and studio.
    const ask = () =>
      isOfActivity(lesson)
        ? bookingApi.newInspectorSignIn(lesson.id, lesson.stage_id, lesson.course_id)
        : bookingApi.managerEnterRoom({ course_plan_id: lesson.course_plan_id }, lesson.hall_id)
    try {
      const answer = await withLoading(loadingText, ask)
      // The object counts as admission even when the answer names no room; only undefined stops
      // the caller.
      return page.alive ? { classroom_id: answer?.classroom_id } : undefined
    } catch (error) {
      await explainRefusal(error as Error)
    }
  }

  async function enterClass(lesson: OnlineClass) {
    const admission = await askAdmission(lesson)
    if (!admission) return
    // The room named at admission goes first. An empty id falls back to the lesson's own, which
    // has a different field name for each kind.
    const room = admission.classroom_id || (isOfActivity(lesson) ? lesson.class_room_id : lesson.classroom_id)
    const options = (given?: RoomOptions) => ({ ...given, welcome: lesson.welcome ?? '' })
    const entry = { room, options, loading: loadingText }

    if (!isOfActivity(lesson)) {
      const { course_plan_id } = lesson
      return enterRoom({
        ...entry,
        route: '/pages/room/manager',
        query: ({ hall_id }) => ({ course_plan_id, hall_id }),
        courseInfo: lesson,
      })
    }
    const { title: course_name, coach_name, start_time: start, end_time: end } = lesson
    return enterRoom({
      ...entry,
      route: '/pages/room/open-class',
      query: { courseware_id: lesson.courseware_id || lesson.options?.courseware_id },
      courseInfo: openClassInfo({ classroom_id: room, course_name, coach_name, start, end }),
    })
  }

  /** The class whose chat has just opened, or failed to: it takes no tap for a second. */
  let justTried: CoachActivityClass | undefined

  async function enterActivityChat(lesson: CoachActivityClass) {
    // The lesson is compared before the server is asked, so a tap within that second costs no
    // request.
    if (lesson === justTried || !(await askAdmission(lesson))) return
    await openChatConversation(lesson.class_room_id, loadingText)
    if (!lesson.class_room_id) return
    // Set only once the attempt to open the chat has finished, so the second starts there and not
    // at the tap.
    justTried = lesson
    page.after(1000, () => (justTried = undefined))
  }

  async function enterChat(lesson: OnlineClass) {
    if (isOfActivity(lesson)) return enterActivityChat(lesson)
    const roomId = lesson.classroom_id
    // Without a room there is nothing to be admitted to, so the server isn't asked.
    if (!roomId) return toast('暂无房间信息')
    if (!(await askAdmission(lesson))) return
    // A failure is told here, and the missing room info then ends the tap on the next line.
    const room = await withLoading(loadingText, () => cloudRoomApi.getRoomInfo(roomId)).catch(tellRefusal)
    if (!room?.room_info || !page.alive) return
    // Judged by the room info just fetched, not by the lesson in the list, which may be older.
    if (!isChatOpen(room.room_info)) return toast('聊天室已失效')
    await openChatConversation(roomId, loadingText)
  }

  return (lesson: OnlineClass) => once(() => (lesson.is_course_over ? enterChat(lesson) : enterClass(lesson)))
}
