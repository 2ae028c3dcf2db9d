import { computed, reactive, ref } from 'vue'
import {
  liveRole,
  type MettingState,
  type RoomMode,
  type RoomOptions,
  type StageSize,
} from '@/api/records/rooms'
import type { ChatMessage } from '@/platform/chat/im'
import { storage } from '@/shell'
import type { RoomParts } from '../common/use-room-parts'
import type { VideoStateChange } from '../protocol/commands'
import { isRunning, statusTextOf } from '../protocol/group-config'

export interface CoursewareItem {
  url: string
  /** "image" or "video"; of anything else only the poster shows. */
  type: string
  poster: string
}

export type RoomStore = ReturnType<typeof createRoomStore>

/** How an open class stands. Each visit has a store of its own, so nothing of one room is left for the next. */
export function createRoomStore({ roster, roomState }: Pick<RoomParts, 'roster' | 'roomState'>) {
  const roomOptions = storage.get<RoomOptions>('room_options') ?? {}
  const userRole = computed(() => roster.currentData.userType)
  const messageList = ref<ChatMessage[]>([])

  const store = reactive({
    roomState,
    statusText: computed(() => statusTextOf(roomState.status)),
    /** Empty until the members have been read. */
    userRole,
    showStartButton: computed(() => roster.isCoach && roomState.status === 0),
    showPauseButton: computed(() => roster.isCoach && isRunning(roomState.status)),
    /** Has the controls of the stages. */
    isDirector: computed(() => userRole.value === liveRole.COACH),
    showExitModal: false,

    roomMode: 'live' as RoomMode,
    coursewareList: [] as CoursewareItem[],
    slideShowIndex: 0,
    coursewareVideoState: 'stop' as VideoStateChange['state'],
    /** In seconds. */
    videoCurrentTime: 0,
    /** How often the coach has told this phone how the video stands. */
    videoMessages: 0,
    /** The roster's `otherData` is on show, in the place of the courseware. */
    showOtherUser: false,
    userPosition: 'large' as StageSize,
    /** The members whose tiles in the grid are in sight or near it. */
    gridUserIds: [] as string[],

    allowRecording: Boolean(roomOptions.allow_recording),
    canRecording: computed(() => userRole.value === liveRole.MANAGER),
    recordingState: 'stop' as 'start' | 'stop',
    selfRecording: false,

    welcomeText: roomOptions.welcome ?? '',
    /** Oldest first. */
    messageList,
    /** Each message once, in the form in which it came last. */
    addMessages(messages: ChatMessage[]) {
      const byId = new Map([...messageList.value, ...messages].map((message) => [message.ID, message]))
      messageList.value = [...byId.values()]
    },
    /** What has come while the history was on its way stays behind it. */
    addHistory(history: ChatMessage[]) {
      const newer = messageList.value
      messageList.value = history
      store.addMessages(newer)
    },
    markMessages(messages: ChatMessage[], mark: 'isRevoked' | 'isDeleted') {
      const ids = new Set(messages.map(({ ID }) => ID))
      messageList.value = messageList.value.map((one) => (ids.has(one.ID) ? { ...one, [mark]: true } : one))
    },

    rewindVideo(state: 'stop' | 'end' = 'stop') {
      store.coursewareVideoState = state
      store.videoCurrentTime = 0
    },
    updateSlideShowIndex(index: number) {
      store.slideShowIndex = index
      store.rewindVideo()
    },
    /** A video that leaves the large stage stops, here as on every other phone. */
    updateRoomMode(mode: RoomMode, position?: StageSize) {
      store.roomMode = mode
      if (position) store.userPosition = position
      store.coursewareVideoState = 'stop'
    },
    startShow(userId: string) {
      roster.otherId = userId
      store.showOtherUser = true
      store.coursewareVideoState = 'stop'
    },
    endShow() {
      store.showOtherUser = false
      store.userPosition = 'large'
    },
    setRoomCoursewareState({ slideIndex, roomMode, showUser, showUserId, userPosition }: MettingState) {
      Object.assign(store, { slideShowIndex: slideIndex, roomMode, showOtherUser: showUser, userPosition })
      if (showUser && roster.find(showUserId)) roster.otherId = showUserId
    },
  })
  return store
}
