/*
 * Loads the class named in the page's query and works out the steps a coach can take now. A load
 * of the plan may start a second one for its chat room, which sets chatIsValid; `steps` follows
 * both. Each step is run through `once`, and those that change the class load it again afterwards.
 */
import { computed, ref } from 'vue'
import { bookingApi } from '@/api/BookingApi'
import { cloudRoomApi } from '@/api/CloudRoomApi'
import type { CoachCoursePlan } from '@/api/records/workbench'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { enterRoom } from '@/hooks/enter-room'
import { openChatConversation } from '@/hooks/open-chat-conversation'
import { screen } from '@/platform/screen'
import { onReshow, toast, usePage } from '@/shell'
import { isChatOpen, loadingText } from '../online-classes'
import { stepsOf, type Step } from './coach-class'

/** One class of the coach, and the steps that run it online: sign in, teach, discuss, sign out. */
export function useCoachClass() {
  const page = usePage()
  const { id = '', org_id = '' } = page.query
  const [, once] = useBusy()
  const chatIsValid = ref(false)

  // Without room info the flag keeps its last value.
  const chat = useLatest(async (roomId: number) => {
    const room = (await cloudRoomApi.getRoomInfo(roomId))?.room_info
    if (room) chatIsValid.value = isChatOpen(room)
  })

  const detail = useLatest(async () => {
    const plan = await bookingApi.coashCourseDetail({ id }, org_id)
    // Not awaited: the class shows without waiting for the chat, and the step into the chat may
    // appear a moment later.
    if (plan?.classroom_type && plan.classroom_id && plan.sign_at) void chat.run(plan.classroom_id)
    return plan
  })
  void detail.run()
  onReshow(() => {
    screen.keepOn(false)
    void detail.run()
  })

  const enter = (plan: CoachCoursePlan) =>
    enterRoom({
      room: plan.classroom_id,
      route: '/pages/room/index',
      query: { course_plan_id: plan.id, course_name: plan.course_name, hall_id: plan.hall_id },
      courseInfo: plan,
      loading: loadingText,
    })

  const verbs: Record<Step, (plan: CoachCoursePlan) => Promise<unknown>> = {
    async signIn(plan) {
      await bookingApi.coachSignIn(plan.id, plan.hall_id)
      toast('签到成功')
      await detail.run()
      // The coach may have left the page while the sign-in and the reload were under way; then no
      // room opens. The plan entered with is read after the reload.
      if (page.alive) await enter(detail.value!)
    },
    enterRoom: enter,
    enterChat: (plan) => openChatConversation(plan.classroom_id, loadingText),
    async signOut(plan) {
      await bookingApi.coachSignOut(plan.id, plan.hall_id)
      toast('签退成功')
      await detail.run()
    },
  }

  const steps = computed(() => (detail.value?.id ? stepsOf(detail.value, chatIsValid.value) : []))
  const run = (step: Step) =>
    once(
      () => verbs[step](detail.value!),
      async () => (await detail.run()) && steps.value.includes(step),
    )
  return { detail, steps, run }
}
