import { computed, inject, provide, reactive, ref, type InjectionKey } from 'vue'
import type { RoomCourseInfo } from '@/api/records/rooms'
import { refreshProfile, type RoomPass } from '@/hooks/enter-room'
import type { EncoderParams } from '@/platform/live/rtc-engine'
import { onBackPress, onShow, toast, usePage } from '@/shell'
import { createLogger } from '@/utils/log'
import { askToExit, offerRetry } from '../common/class-questions'
import { encoders, getDefaultVideoEncParams } from '../common/encoders'
import { useHostActions } from '../common/use-host-actions'
import { storedBeautyLevel, usualBeautyLevel } from '../common/use-own-devices'
import { useRoomParts } from '../common/use-room-parts'
import { useRoomState } from '../common/use-room-state'
import { filterManagerUsers, rankOf, type RoomUser } from '../protocol/users'
import { TRTCSession } from './trtc-session'

const log = createLogger('Room')

const enterWithin = 5000
const mostMemberQuestions = 3
const mostStateRetries = 4
const retryStateAfter = 2000

interface Options {
  encoder(course: RoomCourseInfo): EncoderParams
  /** A page without a camera has none. */
  beautyLevel?(): number
  /** Others see a tile with the own name and picture. */
  isListed?: boolean
  /** Is asked to begin the class when its time comes. */
  hasStartTip?: boolean
  /** Is silenced with the class. */
  isPupil?: boolean
  tellsEngineErrors?: boolean
}

/** All that the three rooms differ in, beside their screens. */
const pages = {
  coach: {
    encoder: ({ course_type }) => getDefaultVideoEncParams(course_type),
    beautyLevel: storedBeautyLevel,
    isListed: true,
    hasStartTip: true,
  },
  member: {
    encoder: ({ type }) => getDefaultVideoEncParams(type, encoders.member),
    beautyLevel: () => usualBeautyLevel,
    isListed: true,
    isPupil: true,
  },
  manager: { encoder: () => encoders.manager, tellsEngineErrors: true },
} satisfies Record<string, Options>

export type ClassicRoom = ReturnType<typeof putTogether>
const key: InjectionKey<ClassicRoom> = Symbol('classic room')

/** The room of a small class, on the page of its coach, of a member or of a manager who looks in. */
export function useClassicRoom(whose: keyof typeof pages) {
  const room = putTogether(pages[whose])
  provide(key, room)
  return room
}

/** For the components of such a page. */
export const useRoomOfPage = () => inject(key)!

function putTogether(options: Options) {
  const { isPupil = false, hasStartTip = false } = options
  const page = usePage()
  const parts = useRoomParts(() => hasStartTip)
  const { visit, im, trtc, devices, roster, chat, roomState } = parts
  const session = new TRTCSession(trtc)
  let memberLoadRetries = 0
  let roomStateRetries = 0

  const state = useRoomState(parts, {
    isSilenced: () => isPupil,
    staysSilenced: () => isPupil && !roster.isCoach,
    onRead({ roomState: { muteAudio, muteVideo } }) {
      // The answer may be older than a command that has just come: only commands and tips lift a mute.
      roomState.muteAudio ||= muteAudio
      roomState.muteVideo ||= muteVideo
    },
    onUnread(error, hasAnswered) {
      toast(`获取房间失败${visit.roomId}${isPupil ? '' : JSON.stringify(error)}`)
      if (isPupil && !hasAnswered && roomStateRetries++ < mostStateRetries)
        page.after(retryStateAfter, readRoomState)
    },
  })
  const { readRoomState } = state

  const fullScreenId = ref('')
  const fullScreenUser = computed(() => roster.find(fullScreenId.value))

  async function load() {
    const pass = await visit.admission()
    if (!pass) return
    if (options.isListed) refreshProfile()
    await initRoomPage(pass)
  }

  /** The room is entered also without its members. */
  async function initRoomPage(pass: RoomPass) {
    await roster.load().catch(() => {
      if (memberLoadRetries++ < mostMemberQuestions)
        void offerRetry(visit, '房间信息异常，请返回重新进入或重试', '返回', () => initRoomPage(pass))
    })
    if (visit.isOver) return
    im.listen({
      roleOf: roster.roleOf,
      onCommand: state.obey,
      onState: (told) => Object.assign(roomState, told),
      onChat: chat.refreshUnreadCount,
    })
    void enter(pass)
    void chat.refreshUnreadCount()
    trtc.setupTRTCParams(options.encoder(visit.courseInfo), options.beautyLevel?.())
  }

  async function enter(pass: RoomPass) {
    try {
      await session.enterRoom(pass, enterWithin)
    } catch (error) {
      log.warn(error)
      return toast(`进房失败:${visit.roomId}`)
    }
    void readRoomState()
    toast('进房成功')
  }

  async function confirmExit() {
    if (visit.isOver || (await askToExit(visit))) visit.leave()
  }

  onBackPress(({ from }) => {
    if (from !== 'system') return false
    void confirmExit()
    return true
  })
  // Picking a picture for the chat hides the page for a moment. After any other absence the camera stays off.
  onShow(() => chat.isMessageVisible && devices.resumeVideo())
  if (options.tellsEngineErrors) {
    trtc.engine.on('onError', (error) => toast(`error: ${JSON.stringify(error)}`, { ms: 2000 }))
  }
  visit.onEnd(() => session.destroy())
  void load()

  return reactive({
    ...parts,
    ...state,
    ...useHostActions(parts, state, { wholeState: () => roomState, onMuted: readRoomState }),
    dataList: computed(() => filterManagerUsers(roster.dataList)),
    refreshList: () => roster.sortBy(rankOf),

    fullScreenUser,
    /** Only for somebody whose camera is on. */
    fullScreenPlayback(user: RoomUser | undefined) {
      if (user?.isVideoAvailable) fullScreenId.value = user.userID
    },
    cancelFullScreen: () => void (fullScreenId.value = ''),
    /** Whom the page shows while nobody is full screen. */
    showVideosOf: (shown: () => (RoomUser | undefined)[]) =>
      trtc.showVideosOf(() => (fullScreenUser.value ? [fullScreenUser.value] : shown())),

    backPage: () => (fullScreenUser.value ? (fullScreenId.value = '') : confirmExit()),
  })
}
