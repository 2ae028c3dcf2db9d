/*
 * Plays whole classes through the room of a coach, a manager or a member. A lesson holds what they
 * share: the people and their roles, the server line, the configuration and the engine with its
 * devices. Each test changes something from outside, such as a refusal, a command from another
 * phone or a lost page, lets it settle, and then reads the room, the toasts and the engine.
 */
import { afterEach, describe, expect, test, vi } from 'vitest'
import { $TUIKit } from '@/platform/chat/im'
import { pages, pressBack, push, relaunch } from '@/shell'
import { notices } from '@/shell/notices'
import { setForeground } from '@/shell/navigation/stack'
import { ums } from '@/ums'
import { refusal } from '../../../../tests/line'
import { answer, serverTime, settle, toastIs, useClass } from '../../../../tests/room'
import { useClassicRoom } from './use-classic-room'
import { useSecondView } from './use-second-view'

function asMember() {
  const room = useClassicRoom('member')
  // Passed as a function because both entries change while people come and go.
  room.showVideosOf(() => [room.roster.coach, room.roster.otherData])
  return { room, secondView: useSecondView(room) }
}

async function entered() {
  await toastIs('进房成功')
  await settle()
}

// Runs after a failed test too; otherwise the next one would inherit a clock that moves only by
// hand.
afterEach(() => void vi.useRealTimers())

describe('coach and manager', () => {
  test('a class is started and ended, and the others are told what the server has accepted', async () => {
    // The strings are roles: 1 is the coach, 3 a member and, further down, 5 a manager.
    const lesson = await useClass({ coach: '1', plain: '3' })
    const member = await lesson.phoneOf('plain')
    const room = await lesson.open('coach', () => useClassicRoom('coach'))
    await entered()

    lesson.line.trouble = () => refusal(400, '', '课程已取消')
    // The start waits for a dialog, so its answer is given alongside; awaited alone, it would not
    // come back.
    await Promise.all([room.startRoom(), answer(true)])
    expect([notices.toast?.text, room.roomState.status]).toEqual(['开始直播异常课程已取消', 0])

    lesson.line.trouble = () => {}
    await Promise.all([room.startRoom(), answer(true)])
    expect(lesson.config().status).toBe(1)
    expect(room.countDown.timeText).toMatch(/^01:09/)

    const ending = room.confirmCourseFee()
    // Ending asks twice: this answers the first dialog, and the next line answers the second and
    // reads its text.
    await answer(true)
    expect(await answer(true)).toBe('上课人数: 0 体验人数: 0 课时费: 0\n课时费还没确认，请联系管理员')
    await ending
    await settle()
    // START_LIVE is heard once, so the refused start has told the others nothing.
    expect(member.heard.map(({ command }) => command)).toEqual(['START_LIVE', 'END_LIVE'])
  })

  test('a refused end is told, and a session that has ended leads to the login', async () => {
    const lesson = await useClass({ coach: '1' }, { is_activity_course: true })
    const room = await lesson.open('coach', () => useClassicRoom('coach'))
    await entered()
    lesson.line.trouble = () => refusal(403, '', '无权操作')
    await Promise.all([room.confirmCourseFee(), answer(true)])
    expect(notices.toast?.text).toBe('无权操作')

    lesson.line.trouble = () => refusal(401)
    await room.confirmRoomStart()
    expect(notices.toast?.text).toBe('登录已过期，请重新登录')
    await vi.waitUntil(() => pages().at(-1)?.route === 'pages/users/login/index')
  })

  test('a mute that the others may not have heard of is no success', async () => {
    const lesson = await useClass({ coach: '1', plain: '3' })
    const room = await lesson.open('coach', () => useClassicRoom('coach'))
    await entered()
    // One message is lost, and the coach is asked by toast to set the mute again.
    vi.spyOn($TUIKit, 'sendMessage').mockRejectedValueOnce({ code: 'timeout' })
    await room.setAllMute('muteAudio', true)
    await settle()
    expect([notices.toast?.text, notices.dialogs]).toEqual(['学员可能未收到，请重新设置', []])
  })

  test('a manager who never got in reads the state before muting, so the class goes on', async () => {
    const lesson = await useClass({ coach: '1', vip: '5' })
    lesson.setConfig({ status: 1 })
    // With this result the entry fails, yet the manager still has the list, where user 3 is the
    // coach.
    lesson.engine.result = -1
    const room = await lesson.open('vip', () => useClassicRoom('manager'))
    await toastIs('进房失败:55')
    expect(room.dataList.map(({ userID }) => userID)).toEqual(['3'])

    // The state can't be read this once, so the mute posts nothing: a post without that knowledge
    // could undo the running status of 1.
    vi.spyOn($TUIKit, 'getGroupProfile').mockRejectedValueOnce({ code: 2800 })
    await room.setAllMute('muteAudio', true)
    expect([notices.toast?.text, lesson.posts()]).toEqual(['获取房间失败55{"code":2800}', []])

    // Two mutes at the same moment must both last, beside the status that was there before.
    await Promise.all([room.setAllMute('muteAudio', true), room.setAllMute('muteVideo', true)])
    expect(lesson.config()).toEqual({ status: 1, muteAudio: true, muteVideo: true })
  })

  test('somebody who comes back in another role has that role for those who stayed', async () => {
    const lesson = await useClass({ coach: '1', plain: '3', vip: '5' })
    const room = await lesson.open('coach', () => useClassicRoom('coach'))
    await entered()

    // The manager, user 2, comes back as a member, and below the member comes back as a manager.
    // That one's mute is then obeyed, and one member is left.
    lesson.admit('vip', '3')
    lesson.engine.showsUp('2')
    await settle()
    expect(room.dataList.map(({ userID }) => userID)).toEqual(['3', '1', '2'])

    lesson.admit('plain', '5')
    await (await lesson.phoneOf('plain')).give({ command: 'MUTE_ALL_AUDIO', message: 'true' })
    expect([room.roomState.muteAudio, room.roster.memberList.length]).toEqual([true, 1])
  })

  test('five seconds before its start the coach is asked to begin, and then reminded', async () => {
    const lesson = await useClass({ coach: '1' }, { start_at: serverTime(Date.now() + 60_000) })
    vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] })
    const room = await lesson.open('coach', () => useClassicRoom('coach'))
    await entered()
    // Ten seconds are left here, more than five, so neither flag is set. The next ten bring the
    // count to zero and both are.
    await vi.advanceTimersByTimeAsync(50_000)
    expect(room.countDown).toMatchObject({ startTipPopup: false, isStart: false })
    await vi.advanceTimersByTimeAsync(10_000)
    expect(room.countDown).toMatchObject({ startTipPopup: true, isStart: true, timeText: '00:00:00' })
  })
})

describe('a member', () => {
  test('is muted by a manager who has just come, however large the class, and not by a fellow member', async () => {
    const lesson = await useClass({ coach: '1', plain: '3', vip: '3' })
    const { room } = await lesson.open('plain', asMember)
    await entered()
    room.switchAudio()
    // The sender is a fellow member, so the microphone stays on.
    await (await lesson.phoneOf('vip')).give({ command: 'MUTE_ALL_AUDIO', message: 'true' })
    expect(lesson.engine.microphone).toBe(true)

    lesson.crowd(200)
    // This manager arrives after the page has entered and behind 200 others, and still has to be
    // recognised for the command to count.
    lesson.admit('fresh', '5')
    const manager = await lesson.phoneOf('fresh')
    await manager.give({ command: 'MUTE_ALL_AUDIO', message: 'true' })
    room.switchAudio()
    expect([lesson.engine.microphone, notices.toast?.text]).toEqual([false, '管理员已禁用音频'])

    await manager.give({ command: 'MUTE_ALL_AUDIO', message: 'false' })
    // Lifting the mute gives back the right to speak and not the sound, which waits for a tap.
    expect(lesson.engine.microphone).toBe(false)
    room.switchAudio()
    expect(lesson.engine.microphone).toBe(true)
  })

  test('can switch off a camera that a mute has left running, but not on again', async () => {
    const lesson = await useClass({ coach: '1', plain: '3' })
    const { room } = await lesson.open('plain', asMember)
    await entered()
    room.switchVideo()
    lesson.setConfig({ muteVideo: true })
    await settle()
    expect(lesson.engine.camera).toBe(true)
    // The first tap switches the camera off, and the second is refused with the toast.
    room.switchVideo()
    room.switchVideo()
    expect([lesson.engine.camera, notices.toast?.text]).toEqual([false, '管理员已禁用视频'])
  })

  test('has the camera back after a moment away only with the chat open, and never one that failed', async () => {
    const lesson = await useClass({ coach: '1', plain: '3' })
    const { room } = await lesson.open('plain', asMember)
    await entered()
    // The tap is a toggle, so each call needs a camera that is off. The first call leaves it off,
    // which lets the second one switch it on.
    async function cameraAfterAbsence() {
      room.switchVideo()
      await setForeground(false)
      expect(lesson.engine.camera).toBe(false)
      await setForeground(true)
      return lesson.engine.camera
    }
    expect(await cameraAfterAbsence()).toBe(false)
    await room.chat.showMessageModal()
    expect(await cameraAfterAbsence()).toBe(true)

    // The camera is running again by now, so the error meets a live one and has to set its state
    // back to false.
    lesson.engine.emit('onError', { code: 'camera', message: 'Permission denied' })
    expect(room.devices.localVideoMuteState).toBe(false)
  })

  test('gets the pictures of the coach and of one more: the first to show up, or the one they pick', async () => {
    const lesson = await useClass({ coach: '1', plain: '3', vip: '3' })
    const { engine } = lesson
    const { room, secondView } = await lesson.open('plain', asMember)
    await entered()
    // User 2 is named as the other one before anybody's picture is there.
    expect(room.roster.otherId).toBe('2')

    lesson.admit('fresh', '3')
    // User 3 is the coach and 4 the newcomer. As 4 shows up before 2, the second place is theirs,
    // and 2 doesn't push them out.
    for (const userId of ['3', '4', '2']) {
      engine.showsUp(userId, { camera: true })
      await settle()
    }
    expect([...engine.pulled]).toEqual(['3', '4'])

    // After false a pick leaves 4 in place; after true it puts 2 there.
    for (const toReplace of [false, true]) {
      secondView.showMemberModal(toReplace)
      secondView.replacementStaff(room.roster.find('2')!)
      await settle()
      expect([...engine.pulled]).toEqual(['3', toReplace ? '2' : '4'])
    }
    // Full screen needs one picture, so the second is no longer pulled.
    room.fullScreenPlayback(room.roster.coach)
    await settle()
    expect([...engine.pulled]).toEqual(['3'])
  })

  test('reads a state that fails five times, and then no more', async () => {
    const lesson = await useClass({ coach: '1', plain: '3' })
    const read = vi.spyOn($TUIKit, 'getGroupProfile').mockRejectedValue(new Error('down'))
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    await lesson.open('plain', asMember)
    await toastIs('获取房间失败55')
    await vi.advanceTimersByTimeAsync(15_000)
    // The count includes the read made on entering, and nothing but the limit ends it, since the
    // mock rejects every time.
    expect(read).toHaveBeenCalledTimes(5)
  })

  test('enters without the list of members, which a retry brings', async () => {
    const lesson = await useClass({ coach: '1', plain: '3' })
    // Rejected once only, so the retry chosen in the dialog finds the list and with it the coach.
    vi.spyOn($TUIKit, 'getGroupMemberList').mockRejectedValueOnce(new Error('down'))
    const { room } = await lesson.open('plain', asMember)
    await entered()
    expect(await answer(true)).toBe('房间信息异常，请返回重新进入或重试')
    await vi.waitUntil(() => room.roster.coach)
  })
})

describe('leaving', () => {
  test('while the members are still being read enters no room and leaves no camera running', async () => {
    const lesson = await useClass({ coach: '1', plain: '3' })
    // The list stays open until the test calls this, which holds the entry halfway while the
    // member leaves.
    let bringMembers = () => {}
    const read = vi
      .spyOn($TUIKit, 'getGroupMemberList')
      .mockReturnValue(new Promise((done) => (bringMembers = () => done({ code: 0, data: {} }))))
    const { room } = await lesson.open('plain', asMember)
    await vi.waitUntil(() => read.mock.calls.length)
    room.switchVideo()
    expect(lesson.engine.camera).toBe(true)

    await pressBack()
    await answer(true)
    await vi.waitUntil(() => pages()[0]!.route === 'pages/index/index')
    // The members arrive when the page has gone; neither this nor the tap after it may bring
    // anything back to life.
    bringMembers()
    await settle()
    room.switchVideo()
    expect(lesson.engine).toMatchObject({ isInRoom: false, camera: false })
  })

  test('a room that opens above another ends that one first', async () => {
    const lesson = await useClass({ coach: '1', plain: '3' })
    const { room } = await lesson.open('plain', asMember)
    await entered()
    room.switchAudio()
    await push('/pages/room/index', { room_id: 55 })
    // The first visit is already shut and silent when the push returns, and the engine is then in
    // a room for the second.
    expect([room.visit.isKeptOut, lesson.engine.microphone]).toEqual([true, false])
    await vi.waitUntil(() => lesson.engine.isInRoom)
  })

  test('a class ends with its session', async () => {
    const lesson = await useClass({ coach: '1', plain: '3' })
    const { room } = await lesson.open('plain', asMember)
    await entered()
    room.switchAudio()
    // No page is left by hand here: the end of the session alone has to close the room.
    ums.authService.endSession()
    await settle()
    expect(room.visit.isKeptOut).toBe(true)
    expect(lesson.engine).toMatchObject({ microphone: false, isInRoom: false })
  })

  test('an entry that hangs fails after five seconds, and ends with its page', async () => {
    const lesson = await useClass({ coach: '1' })
    // The engine never reports how the entry went, so the room has to give up by its own five
    // seconds.
    lesson.engine.result = undefined
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    const room = await lesson.open('coach', () => useClassicRoom('coach'))
    await vi.waitUntil(() => lesson.engine.isInRoom)
    await vi.advanceTimersByTimeAsync(5000)
    expect(notices.toast?.text).toBe('进房失败:55')

    await relaunch('/pages/index/index')
    // The page is gone, so this call must post nothing.
    await room.setAllMute('muteAudio', true)
    expect([lesson.engine.isInRoom, lesson.posts()]).toEqual([false, []])
  })
})
