/*
 * Plays whole lessons of an open class and checks what the page shows, what the server keeps and
 * what the other phones hear. Each test makes a lesson with a role number for each person, opens
 * the own page through `provideRoom`, and lets other phones give commands or the line fail. Users
 * are told apart by ids that are not their roles: plain is '1', vip '2' and coach '3'. Most
 * answers come later, so tests wait for a state before they check.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick, shallowRef } from 'vue'
import { cloudRoomApi } from '@/api/CloudRoomApi'
import { $TUIKit } from '@/platform/chat/im'
import { relaunch } from '@/shell'
import { notices } from '@/shell/notices'
import { setForeground } from '@/shell/navigation/stack'
import { say, textsOf } from '../../../../tests/chat'
import { refusal } from '../../../../tests/line'
import { answer, roomId, settle, toastIs, useClass } from '../../../../tests/room'
import { onStage } from './stages'
import { useCoursewareVideo } from './use-courseware-video'
import { useGridBand } from './use-grid-band'
import { provideRoom } from './use-room'

type Lesson = Awaited<ReturnType<typeof useClass>>

/**
 * Returns only once the room is initialized, so a test that holds that back has to open the page
 * itself.
 */
async function enter(lesson: Lesson, as: 'plain' | 'vip' | 'coach') {
  const room = await lesson.open(as, provideRoom, 'courseware_id=2')
  await vi.waitUntil(() => room.isInitialized.value)
  // A function, so each call reads the stages anew: the large one first, then the small one.
  const stages = () => [onStage('large', room.roomStore), onStage('small', room.roomStore)]
  return { ...room, stages }
}

// A faked clock left behind would hold up the waiting in the next test.
afterEach(() => void vi.useRealTimers())

test('the coach turns pages and puts a member on show; the server keeps it, and the others hear it', async () => {
  const lesson = await useClass({ coach: '1', plain: '3' })
  const member = await lesson.phoneOf('plain')
  const room = await enter(lesson, 'coach')

  await room.handleSlideShowOnPrevious()
  expect(notices.toast?.text).toBe('已经是第一页')
  await room.toggleRoomMode()
  // Three calls for two turns: the page goes from 0 to 1 to 2, and the third call meets the end.
  for (let page = 0; page < 3; page++) await room.handleSlideShowOnNext()
  expect([notices.toast?.text, room.stages()]).toEqual(['已经是最后一页', ['courseware', 'coach']])

  // The shown member takes the large stage first; the toggle after it moves them to the small one.
  await room.showOtherUserVideo(room.roster.find('1')!)
  await room.toggleRoomMode()
  expect(room.stages()).toEqual(['coach', 'member'])
  // Two changes of mode, two turned pages and one show make five. The calls at the first and the
  // last page post nothing.
  await vi.waitUntil(() => lesson.posts().length === 5)
  expect(lesson.config()).toMatchObject({
    slideIndex: 2,
    showUser: true,
    showUserId: '1',
    userPosition: 'small',
  })

  // A member who turns up in the engine is told how the video stands. That is the last message
  // below, with their own id in it.
  lesson.engine.showsUp('1')
  await settle()
  expect(member.heard.map(({ message }) => message)).toEqual([
    { mode: 'slide', userPosition: 'large' },
    '1',
    '2',
    { userId: '1' },
    { mode: 'live', userPosition: 'small' },
    { userId: '1', state: 'stop', slideShowIndex: 2, currentTime: 0 },
  ])
})

test('a late comer finds the stages as they are, and follows the coach alone', async () => {
  const lesson = await useClass({ coach: '1', plain: '3', vip: '3', fresh: '5' })
  lesson.setConfig({
    status: 1,
    slideIndex: 1,
    roomMode: 'slide',
    showUser: true,
    showUserId: '2',
    userPosition: 'small',
  })
  const { roomStore, stages } = await enter(lesson, 'plain')
  // Both stages need a picture now: the coach's for the large one and the shown member's for the
  // small one.
  for (const userId of ['2', '3']) lesson.engine.showsUp(userId, { camera: true })
  await settle()
  expect([roomStore.statusText, stages(), [...lesson.engine.pulled]]).toEqual([
    '直播中',
    ['coach', 'member'],
    ['3', '2'],
  ])

  // A manager's command to end the show changes nothing, as stages follow the coach alone.
  await (await lesson.phoneOf('fresh')).give({ command: 'EXIT_OTHER_USER_SHOW', message: '' })
  expect(stages()).toEqual(['coach', 'member'])

  const coach = await lesson.phoneOf('coach')
  await coach.give({ command: 'EXIT_OTHER_USER_SHOW', message: '' })
  // The mode is still 'slide', so the courseware takes the large stage again and the member's
  // picture is no longer pulled.
  expect([stages(), [...lesson.engine.pulled]]).toEqual([['courseware', 'coach'], ['3']])

  // Addressed to '2', while this phone is '1', so the video stays stopped.
  await coach.give({ command: 'VIDEO_STATE_CHANGE', message: { userId: '2', state: 'play' } })
  expect(roomStore.coursewareVideoState).toBe('stop')
  // Without a `userId` it reaches everybody, and without a `slideShowIndex` the page stays at 1.
  await coach.give({ command: 'VIDEO_STATE_CHANGE', message: { state: 'play', currentTime: 42 } })
  expect(roomStore).toMatchObject({ coursewareVideoState: 'play', videoCurrentTime: 42, slideShowIndex: 1 })

  // As on the coach's phone, the next show begins on the large stage, and the video has stopped.
  await coach.give({ command: 'SHOW_OTHER_USER', message: { userId: '2' } })
  expect([stages(), roomStore.coursewareVideoState]).toEqual([['member', 'coach'], 'stop'])
})

test('a mute goes back when the server refuses, not when its answer is lost, and waits for a state that is unknown', async () => {
  const lesson = await useClass({ coach: '1', vip: '5' })
  lesson.setConfig({ status: 1, slideIndex: 2 })
  const coach = await lesson.phoneOf('coach')
  // The group's state can't be read, yet the room still gets initialized.
  const read = vi.spyOn($TUIKit, 'getGroupProfile').mockRejectedValue(new Error('down'))
  const { roomStore, setAllMute } = await enter(lesson, 'vip')
  await setAllMute('muteVideo', true)
  // A post carries the whole state, and the unread one has status 0, which would end the running
  // class.
  expect(lesson.posts()).toEqual([])

  read.mockRestore()
  lesson.line.trouble = () => refusal(400, '', '不能设置')
  await setAllMute('muteVideo', true)
  // The command goes out only after the server has accepted, so the coach's phone hears nothing of
  // a refused mute.
  expect([roomStore.roomState.muteVideo, notices.toast?.text, coach.heard]).toEqual([false, '不能设置', []])

  // A lost answer doesn't tell whether the server took the mute. It stays on here, and the next
  // post carries it along.
  lesson.line.trouble = () => new Error('lost')
  await setAllMute('muteAudio', true)
  lesson.line.trouble = () => {}
  await setAllMute('muteVideo', true)
  expect(lesson.config()).toMatchObject({ status: 1, slideIndex: 2, muteVideo: true, muteAudio: true })
})

test.each([
  ['a member stays off', '3', false],
  ['a visitor may switch on again', '4', true],
] as const)('muted while away, the camera does not come back by itself: %s', async (_, role, mayAgain) => {
  const lesson = await useClass({ coach: '1', plain: role })
  const { toggleVideo } = await enter(lesson, 'plain')
  toggleVideo()
  // First without a mute: hiding turns the camera off, and coming back turns it on again.
  await setForeground(false)
  await setForeground(true)
  expect(lesson.engine.camera).toBe(true)

  await setForeground(false)
  // The camera is already off, but the command also clears `isAutoCloseVideo`, so there is nothing
  // left to resume.
  await (await lesson.phoneOf('coach')).give({ command: 'MUTE_ALL_VIDEO', message: 'true' })
  await setForeground(true)
  expect(lesson.engine.camera).toBe(false)
  toggleVideo()
  expect(lesson.engine.camera).toBe(mayAgain)
})

test('after a retry the room hears each message once, behind its history', async () => {
  const lesson = await useClass({ coach: '1', plain: '3' })
  const { client } = await lesson.phoneOf('coach')
  await say(client, 'GROUP55', '大家好')
  // Only the courseware is refused, so the first try fails after chat may already have been set
  // up.
  lesson.line.trouble = ({ path }) => (path.includes('courseware') ? refusal(400) : undefined)
  const { roomStore, chat, toggleVideo } = await enter(lesson, 'plain')
  toggleVideo()

  lesson.line.trouble = () => {}
  expect(await answer(true)).toBe('房间初始化失败，是否重试？')
  await toastIs('进房成功')
  // The camera switched on during the failed try doesn't run on into the new one.
  expect(lesson.engine.camera).toBe(false)

  const slip = await say(client, 'GROUP55', '发错了')
  await client.revokeMessage(slip)
  // What is unread can't be asked for this time: the badge stays.
  vi.spyOn($TUIKit, 'getConversationProfile').mockRejectedValueOnce(new Error('down'))
  await say(client, 'GROUP55', '我们开始')
  await settle()
  // A listener left over from the first try would list the new message twice. The revoked one is
  // filtered out here.
  expect(textsOf(roomStore.messageList.filter(({ isRevoked }) => !isRevoked))).toEqual(['大家好', '我们开始'])
  expect(chat.unreadCount).toBeGreaterThan(0)
  await chat.showMessageModal()
  expect(chat).toMatchObject({ unreadCount: 0, isMessageVisible: true })
  // While the sheet is open `refreshUnreadCount` returns before it asks, so the count stays 0.
  await say(client, 'GROUP55', '吸气')
  await settle()
  expect(chat.unreadCount).toBe(0)
})

test('leaving while the courseware is on its way enters no room', async () => {
  const lesson = await useClass({ coach: '1', plain: '3' })
  const bringCourseware = lesson.line.holdBack(({ path }) => path.includes('courseware'))
  const room = await lesson.open('plain', provideRoom, 'courseware_id=1')
  // `enter` can't be used, as it would wait for the courseware that is held back here.
  await vi.waitUntil(() => room.roster.isLoaded)
  room.toggleAudio()
  await relaunch('/pages/index/index')
  bringCourseware()
  // Set-up runs to its end even after leaving; only then does it show that no room was entered.
  await vi.waitUntil(() => room.isInitialized.value)
  expect(lesson.engine).toMatchObject({ isInRoom: false, microphone: false })
})

test('a manager records; a refusal ends the capture; a recording left running is offered again', async () => {
  const lesson = await useClass({ coach: '1', vip: '5' })
  const { roomStore, recording } = await enter(lesson, 'vip')
  lesson.line.trouble = () => refusal(422, 'RECORDING_EXIST')
  recording.recordVideo()
  await toastIs('其他用户正在录屏')
  // A capture must not go on when the server has refused the recording.
  expect(lesson.engine.screen).toBe(false)

  lesson.line.trouble = () => {}
  recording.recordVideo()
  await vi.waitUntil(() => roomStore.selfRecording)

  // Finds the own recording still running and asks whether to go on. The answer no ends both
  // recording and capture.
  await recording.getRecordingState(true)
  expect(await answer(false)).toBe('当前正在录屏，确定继续录屏？')
  await vi.waitUntil(() => roomStore.recordingState === 'stop')
  expect(lesson.engine.screen).toBe(false)
  await recording.stopRecording()
  expect(notices.toast?.text).toBe('录屏已结束')
})

test('capture and recording end together, whichever is taken away', async () => {
  const lesson = await useClass({ coach: '1', vip: '5' })
  const { roomStore, recording } = await enter(lesson, 'vip')
  async function record() {
    recording.recordVideo()
    await vi.waitUntil(() => roomStore.selfRecording)
  }

  await record()
  // The capture is taken away first, and the server's recording has to end with it.
  lesson.engine.emit('onError', { code: 'screen', message: 'ended' })
  await vi.waitUntil(() => roomStore.recordingState === 'stop')
  expect(await cloudRoomApi.getRecordingState({ room_id: roomId })).toMatchObject({ recording: false })

  await record()
  // Now the other way round: the server's recording ends first, and the next look at its state
  // ends the capture.
  await cloudRoomApi.recordingStop({ room_id: roomId })
  await recording.getRecordingState()
  expect(lesson.engine.screen).toBe(false)

  // The capture ends while the start is still under way. The stop has to follow that start, or the
  // server would record on without a picture.
  const letGo = lesson.line.holdBack(({ path }) => path.endsWith('recording-start'))
  recording.recordVideo()
  await vi.waitUntil(() => lesson.line.calls.at(-1)?.path.endsWith('recording-start'))
  lesson.engine.emit('onError', { code: 'screen', message: 'ended' })
  letGo()
  await vi.waitUntil(() => lesson.line.calls.at(-1)?.path.endsWith('recording-stop'))
  await vi.waitUntil(() => roomStore.recordingState === 'stop')
})

// From second 10 of 120: 20 seconds away lead to 30, while 200 would lead to 210, past the end, so
// nothing is sought.
test.each([
  ['is where the others are', 20, [30]],
  ['has ended with theirs', 200, []],
])('after a while away the courseware video %s', async (_, away, sought) => {
  const lesson = await useClass({ coach: '1', plain: '3' })
  const player = { play: vi.fn(), pause: vi.fn(), seek: vi.fn() }
  // Both are made in the set-up of one page, so hiding and showing it reaches the video too.
  const { room, video } = await lesson.open('plain', () => {
    const room = provideRoom()
    return { room, video: useCoursewareVideo(room, shallowRef(player)) }
  })
  await vi.waitUntil(() => room.isInitialized.value)
  // Only the date is faked; real timers go on, so waiting still works.
  vi.useFakeTimers({ toFake: ['Date'] })
  Object.assign(room.roomStore, { coursewareVideoState: 'play', videoCurrentTime: 10 })
  await nextTick()
  video.events.timeupdate({ currentTime: 10, duration: 120 })
  // A voice message in the chat pauses it.
  video.events.pause()
  expect(video.takesTaps).toBe(true)

  // Drops the seeks made when the video started, so that only those after the return count.
  player.seek.mockClear()
  await setForeground(false)
  vi.advanceTimersByTime(away * 1000)
  await setForeground(true)
  expect(player.seek.mock.calls.flat()).toEqual(sought)
})

test('the grid needs the pictures near what is seen, and keeps one for a second after it has left', async () => {
  vi.useFakeTimers()
  const userIds = Array.from({ length: 60 }, (_, index) => String(index))
  // The scope stands in for a component, which would otherwise own the effects.
  const { neededIds, onScroll } = effectScope().run(() =>
    useGridBand(() => ({ userIds, itemHeight: 150, height: 400 })),
  )!
  async function scrollAndWait(top: number, ms: number) {
    onScroll(top)
    await vi.advanceTimersByTimeAsync(100)
    await nextTick()
    await vi.advanceTimersByTimeAsync(ms)
  }
  // The numbers fit three tiles a row: 400 of height touches rows 0 to 2, and one more row below
  // makes 12.
  expect(neededIds.value).toEqual(userIds.slice(0, 12))

  await scrollAndWait(1500, 500)
  // At 1500 rows 10 to 12 are seen, and with one row on either side that is 27 to 41. The first 12
  // left less than a second ago and are still kept.
  expect(neededIds.value).toEqual([...userIds.slice(0, 12), ...userIds.slice(27, 42)])
  await scrollAndWait(0, 1000)
  // The top tiles came back before their second was over. The lower ones have now been gone for
  // longer and are dropped.
  expect(neededIds.value).toEqual(userIds.slice(0, 12))
})
