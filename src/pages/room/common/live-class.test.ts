/*
 * Checks, for both the small and the open class, how a page behaves when the class state arrives
 * late, can't be read or is broken. A made-up lesson stands for the server, the group and the
 * engine, and the tests look at its devices, posts and stored config.
 */
import { expect, test, vi } from 'vitest'
import type { LiveRole } from '@/api/records/rooms'
import { $TUIKit } from '@/platform/chat/im'
import { settle, toastIs, useClass } from '../../../../tests/room'
import { useClassicRoom } from '../classic/use-classic-room'
import { provideRoom, type OpenClass } from '../open/use-room'

const asMember = () => useClassicRoom('member')
const asCoach = () => useClassicRoom('coach')

test.each<[string, () => Pick<OpenClass, 'devices'>, LiveRole, boolean]>([
  ['go off in a small class', asMember, '3', false],
  ['go off in an open class', provideRoom, '3', false],
  ['stay on for a visitor of an open class', provideRoom, '4', true],
])('devices that were on before the class was known to be muted %s', async (_, open, role, staysOn) => {
  const lesson = await useClass({ coach: '1', plain: role })
  lesson.setConfig({ muteAudio: true, muteVideo: true })
  const { devices } = await lesson.open('plain', open)
  devices.switchAudio()
  devices.switchVideo()
  // Both must be on here, or the last check would pass without any mute having worked.
  expect(lesson.engine).toMatchObject({ microphone: true, camera: true })
  await toastIs('进房成功')
  await settle()
  expect(lesson.engine).toMatchObject({ microphone: staysOn, camera: staysOn })
})

// The coach's toast ends in {} because `JSON.stringify` finds no enumerable fields in an `Error`;
// 55 is the room id.
test.each<[string, () => Pick<OpenClass, 'setAllMute' | 'confirmRoomStart'>, string]>([
  ['a small class', asCoach, '获取房间失败55{}'],
  ['an open class', provideRoom, '进房成功'],
])(
  '%s isn’t begun while its state can’t be read; a broken state is healed by that, and a mute waits for it',
  async (_, open, saidLast) => {
    const lesson = await useClass({ coach: '1' })
    lesson.setConfig('{"status":')
    const read = vi.spyOn($TUIKit, 'getGroupProfile').mockRejectedValue(new Error('down'))
    const { setAllMute, confirmRoomStart } = await lesson.open('coach', open)
    await toastIs(saidLast)
    await confirmRoomStart()
    expect(lesson.posts()).toEqual([])

    read.mockRestore()
    // The group answers now, but with the broken text, so the state stays unknown and the mute
    // returns without a post.
    await setAllMute('muteAudio', true)
    expect(lesson.posts()).toEqual([])
    await confirmRoomStart()
    await setAllMute('muteAudio', true)
    // Each post carries the whole state, so the mute keeps the status 1 that the start wrote.
    expect(lesson.config()).toMatchObject({ status: 1, muteAudio: true })
  },
)
