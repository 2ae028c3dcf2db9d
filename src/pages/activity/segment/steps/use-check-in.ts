/*
 * Carries out the taps that a class step offers: signing in by button or by scanned code, entering
 * the room, opening the chat. Both sign-ins send to activityApi.handle and then call onChange so
 * that the owner can refresh the step; the button also goes straight on into the room. The wrapped
 * actions share one busy flag through once.
 */
import { reactive, ref } from 'vue'
import { activityApi } from '@/api/ActivityApi'
import type { Activity, ActivityStage, CheckInfo } from '@/api/records/activities'
import { useBusy } from '@/hooks/asking/use-busy'
import { enterRoom, openClassInfo } from '@/hooks/enter-room'
import { openChatConversation } from '@/hooks/open-chat-conversation'
import { scanner } from '@/platform/codes/scanner'
import { dialog, toast, usePage } from '@/shell'
import { isSignInOpen } from '@/utils/activity-status'
import { parseScannedLink } from '@/utils/codes'
import { aboutStep, classesOf, isOfType, type FlowIds } from '../flow'
import { checkSetOf, isSignedIn } from './check-in'

const loadingText = '房间信息加载中…'

/** Signing in to a step, and the ways into its class. One thing is under way at a time. */
export function useCheckIn(props: {
  ids: FlowIds
  step: ActivityStage
  activity: Activity
  onChange: () => unknown
}) {
  const page = usePage()
  const [busy, once] = useBusy()
  const isTooEarly = ref(false)

  /** Until the flow has come anew its old button stands, and a second sign-in would go to the step after. */
  function signedIn() {
    toast('签到成功')
    return props.onChange()
  }

  // True while the server still names this step as current with the same sign-in state as props.
  // If a sign-in got through but its reply was lost, the fresh step is signed in and the old one
  // isn't, so onChange is awaited and the result is false.
  async function isStillDue() {
    const { ids, step } = props
    const { current } = await activityApi.process(ids.activity_id, ids.user_id)
    const isDue = current?.stage_id === step.stage_id && isSignedIn(current) === isSignedIn(step)
    if (!isDue) await props.onChange()
    return isDue
  }

  async function clickSign() {
    const { ids, step } = props
    // A single class has a caption of its own for being too early, but a camp shows the sign-in
    // button all day, so the window is tested here.
    isTooEarly.value = step.type === 'batch_attend_class' && !isSignInOpen(classesOf(step)[0]?.start_time)
    if (isTooEarly.value) return
    await activityApi.handle({ ...aboutStep(ids, step), course_id: checkSetOf(step)?.course_id })
    // props.step may still lack check_info here, and enterClass would return at once; the freshly
    // asked current step is used instead.
    const [, { current }] = await Promise.all([signedIn(), activityApi.process(ids.activity_id, ids.user_id)])
    if (current) await enterClass(current)
  }

  async function scanSign() {
    const code = await scanner.scan()
    if (!code) return
    const { activity_id } = parseScannedLink(code)
    if (!activity_id) return toast('请扫正确的二维码')
    if (!(await dialog({ content: '确定是否签到？' }))) return
    // The scanned id stands last, so it wins over one from aboutStep.
    await activityApi.handle({ ...aboutStep(props.ids, props.step), activity_id })
    await signedIn()
  }

  async function roomOf({ class_room_id, activity_id, stage_id, activity_user_id }: CheckInfo) {
    return (
      class_room_id ||
      (await activityApi.checkRoom({ activity_id, stage_id, activity_user_id }))?.class_room_id
    )
  }

  async function enterClass(step: ActivityStage) {
    const checkSet = checkSetOf(step)
    if (!isOfType(step, 'attend_class', 'batch_attend_class') || !checkSet || !isSignedIn(step)) return
    const room = await roomOf(step.check_info!)
    // The room lookup may have waited on the server, and the member may have left meanwhile.
    if (!page.alive) return
    const { coach_name, start_time: start, end_time: end } = classesOf(step)[0] ?? step.course_info ?? {}
    const course_name = step.course_info?.course_name
    await enterRoom({
      room,
      route: '/pages/room/open-class',
      query: { courseware_id: checkSet.courseware_id ?? '' },
      courseInfo: {
        ...openClassInfo({ classroom_id: room, course_name, coach_name, start, end }),
        thumb_url: props.activity.image_urls?.[0],
      },
      options: () => ({ ...checkSet }) as object,
      refreshProfile: true,
      loading: loadingText,
    })
  }

  function enterChat() {
    const { step } = props
    // The chat goes by the last class of a camp, the room above by the first.
    return openChatConversation((classesOf(step).at(-1) ?? step.check_info)?.class_room_id, loadingText)
  }

  return reactive({
    busy,
    isTooEarly,
    signedIn,
    clickSign: () => once(clickSign, isStillDue),
    scanSign: () => once(scanSign, isStillDue),
    enterRoom: () => once(() => enterClass(props.step)),
    enterChat: () => once(enterChat),
  })
}
