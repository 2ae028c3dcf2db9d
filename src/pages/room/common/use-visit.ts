import { shallowReactive, watch } from 'vue'
import type { RoomCourseInfo } from '@/api/records/rooms'
import { tellRefusal } from '@/hooks/asking/failures'
import { passFor, type RoomPass } from '@/hooks/enter-room'
import { $TIM, $TUIKit, tim_sdk_ready } from '@/platform/chat/im'
import { permissions } from '@/platform/permissions'
import { screen } from '@/platform/screen'
import { backOrHome, dialog, onShow, phone, storage, usePage } from '@/shell'
import { tellAll } from '@/shell/page/page'
import { useAppStore } from '@/store'
import { wholeNumber } from '../protocol/group-config'

export type Visit = ReturnType<typeof useVisit>

/** There is one engine, so a room that opens above another puts that one out. */
let putOutEarlier: (() => void) | undefined

/**
 * One stay in a room, from its page's set-up until the member leaves, the page goes or chat throws them out. That
 * may be at any moment, so whatever waits asks `isOver` before it goes on.
 */
export function useVisit() {
  const page = usePage()
  const endings = new Set<() => void>()

  const visit = shallowReactive({
    roomId: wholeNumber(page.query.room_id),
    coursePlanId: wholeNumber(page.query.course_plan_id),
    hall_id: page.query.hall_id ?? '',
    userId: storage.get<string>('user_id') ?? '',
    courseInfo: storage.get<RoomCourseInfo>('courseInfo') ?? {},
    /** The server didn't let a reloaded page in, another room has opened since, or the session has ended. */
    isKeptOut: false,
    isOver: false,
    admission,
    /** False also when the answer comes too late. */
    ask: async (question: Parameters<typeof dialog>[0]): Promise<boolean> =>
      (await dialog(question)) === true && !visit.isOver,
    onEnd: (fn: () => void) => void endings.add(fn),
    leave() {
      if (!page.alive) return
      end()
      void backOrHome()
    },
  })

  /** The pass for the room, once chat is ready too. Nothing when there is no way in, or no page any more. */
  async function admission(): Promise<RoomPass | undefined> {
    const pass = await passFor(page, visit.roomId).catch(tellRefusal)
    if (visit.isOver) return
    if (!pass) return void putOut()
    visit.userId = pass.userId
    void askForDevices()
    await chatIsReady()
    return visit.isOver ? undefined : pass
  }

  function chatIsReady() {
    if (tim_sdk_ready.value) return
    return new Promise((done) => endings.add(watch(tim_sdk_ready, done, { once: true })))
  }

  function end() {
    if (visit.isOver) return
    visit.isOver = true
    putOutEarlier = undefined
    $TUIKit.off($TIM.EVENT.KICKED_OUT, end)
    tellAll(endings)
  }

  function putOut() {
    visit.isKeptOut = true
    end()
  }

  putOutEarlier?.()
  putOutEarlier = putOut
  page.statusStyle = 'light'
  onShow(() => screen.keepOn(true))
  $TUIKit.on($TIM.EVENT.KICKED_OUT, end)
  page.onGone(end)
  const store = useAppStore()
  visit.onEnd(
    watch(
      () => store.isLogin,
      (isLogin) => isLogin || putOut(),
    ),
  )
  return visit
}

/** Now, rather than in the middle of the class. Nothing waits for the answers. */
async function askForDevices() {
  if (phone.os !== 'android') return
  // One after the other: each has its own explanation.
  await permissions.request('android.permission.RECORD_AUDIO')
  await permissions.request('android.permission.CAMERA')
}
