import { computed, inject, provide, reactive, ref, watch, type InjectionKey } from 'vue'
import type { RoomCourseInfo } from '@/api/records/rooms'
import { refreshProfile, type RoomPass } from '@/hooks/enter-room'
import type { EncoderParams } from '@/platform/live/rtc-engine'
import { dialog, onBackPress, onShow, toast } from '@/shell'
import { createLogger } from '@/utils/log'
import { askToExit } from '../common/class-questions'
import { encoders, getDefaultVideoEncParams } from '../common/encoders'
import { createIMService } from '../common/im-service'
import { useTRTCService } from '../common/trtc-service'
import { storedBeautyLevel, usualBeautyLevel } from '../common/use-own-devices'
import { useRoomChat } from '../common/use-room-chat'
import { useRoomCountDown } from '../common/use-room-count-down'
import { useRoster } from '../common/use-roster'
import { useVisit } from '../common/use-visit'
import { roomStateCmd, type Mute, type RoomCommand } from '../protocol/commands'
import { filterManagerUsers, rankOf, type RoomUser } from '../protocol/users'
import { TRTCSession } from './trtc-session'
import { useClassicState } from './use-classic-state'

const log = createLogger('Room')

const enterWithin = 5000
const mostMemberQuestions = 3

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

  const visit = useVisit()
  const im = createIMService(visit)
  const trtc = useTRTCService(visit)
  const { devices } = trtc
  const session = new TRTCSession(trtc)
  const roster = useRoster(visit, im, trtc)
  const chat = useRoomChat(visit, im)
  const countDown = useRoomCountDown(visit, () => hasStartTip)
  const state = useClassicState(visit, im, countDown, isPupil)
  const { roomState } = state

  const fullScreenId = ref('')
  const fullScreenUser = computed(() => roster.find(fullScreenId.value))
  let memberLoadRetries = 0

  async function load() {
    const pass = await visit.admission()
    if (!pass) return
    if (options.isListed) refreshProfile()
    await initRoomPage(pass)
  }

  /** The room is entered also without its members. */
  async function initRoomPage(pass: RoomPass) {
    await roster.load().catch(() => void offerRetry(pass))
    if (visit.isOver) return
    im.listen({
      roleOf: roster.roleOf,
      onCommand,
      onState: (told) => Object.assign(roomState, told),
      onChat: chat.refreshUnreadCount,
    })
    void enter(pass)
    void chat.refreshUnreadCount()
    trtc.setupTRTCParams(options.encoder(visit.courseInfo), options.beautyLevel?.())
  }

  async function offerRetry(pass: RoomPass) {
    if (visit.isOver || memberLoadRetries++ >= mostMemberQuestions) return
    const retries = await dialog({
      content: '房间信息异常，请返回重新进入或重试',
      confirm: '重试',
      cancel: '返回',
    })
    if (visit.isOver) return
    if (retries) await initRoomPage(pass)
    else visit.leave()
  }

  async function enter(pass: RoomPass) {
    try {
      await session.enterRoom(pass, enterWithin)
    } catch (error) {
      log.warn(error)
      return toast(`进房失败:${visit.roomId}`)
    }
    void state.readRoomState()
    toast('进房成功')
  }

  function onCommand({ command, message }: RoomCommand) {
    switch (command) {
      case roomStateCmd.LIVE_START:
      case roomStateCmd.LIVE_END:
        return void state.readRoomState()
      case roomStateCmd.ALL_AUDIO:
        return onMute('muteAudio', message === 'true', devices.stopAudio)
      case roomStateCmd.ALL_VIDEO:
        return onMute('muteVideo', message === 'true', devices.stopVideo)
    }
  }

  /** Lifting a mute turns nobody's device back on. */
  function onMute(mute: Mute, isOn: boolean, stopOwn: () => void) {
    roomState[mute] = isOn
    if (!isOn) return
    roster.markMuted(mute)
    if (isPupil) stopOwn()
  }

  const isForbidden = (mute: Mute) => isPupil && roomState[mute] && !roster.isCoach

  watch(state.isStateKnown, () => devices.stopForbidden(isForbidden), { flush: 'sync' })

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
    visit,
    im,
    trtc,
    devices,
    roster,
    chat,
    countDown,
    ...state,
    dataList: computed(() => filterManagerUsers(roster.dataList)),
    refreshList: () => roster.sortBy(rankOf),
    switchAudio: () => devices.switchAudio(isForbidden('muteAudio')),
    switchVideo: () => devices.switchVideo(isForbidden('muteVideo')),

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
