/*
 * Checks the rules of a room one by one: how its lasting state is read from group fields, which
 * texts count as a command, which role may give which command, and who can be put beside the
 * coach. The rules are called with plain values, so no room has to be set up.
 */
import { expect, test } from 'vitest'
import { mayGive, readCommand, roomStateCmd, type RoomCommand } from './commands'
import { readGroupConfig } from './group-config'
import { absent, refusalOf, type RoomUser } from './users'

/**
 * Packs the config into one field as JSON and flattens both halves of the answer, so a row below
 * names just the keys it is about.
 */
const read = (config: object) => {
  const { roomState, mettingState } = readGroupConfig([{ key: 'GroupConfig', value: JSON.stringify(config) }])
  return { ...roomState, ...mettingState }
}

test('a fresh group is a class that is preparing, with the coach on the large stage', () => {
  expect(readGroupConfig(undefined)).toEqual({
    roomState: { muteAudio: false, muteVideo: false, status: 0 },
    mettingState: { slideIndex: 0, roomMode: 'live', showUser: false, showUserId: '', userPosition: 'large' },
  })
})

// Text that starts with no number becomes 0. An empty roomMode is not nullish, so the default
// 'live' doesn't step in and it reads as 'slide'.
test.each([
  [
    { status: '4', slideIndex: '2' },
    { status: 4, slideIndex: 2 },
  ],
  [{ status: 'x' }, { status: 0 }],
  [{ roomMode: '' }, { roomMode: 'slide' }],
  [{ roomMode: ' live ' }, { roomMode: 'slide' }],
  [
    { showUser: 1, showUserId: 7 },
    { showUser: true, showUserId: '7' },
  ],
])('%j reads as %j', (config, state) => expect(read(config)).toMatchObject(state))

test('without its own field the state is looked for among the fields of the group', () => {
  const fields = Object.entries({ status: '1', muteAudio: 'true', muteVideo: 'false' })
  expect(readGroupConfig(fields.map(([key, value]) => ({ key, value }))).roomState).toEqual({
    status: 1,
    muteAudio: true,
    muteVideo: false,
  })
  expect(() => readGroupConfig([{ key: 'GroupConfig', value: '{' }])).toThrow()
})

test.each([undefined, '', '{', 'null', '"START_LIVE"', '{"message":"true"}', '{"command":"DANCE"}'])(
  '%s is no command',
  (data) => expect(readCommand(data)).toBeUndefined(),
)

test.each([
  ['1', 10],
  ['2', 4],
  ['5', 4],
  ['3', 0],
  ['4', 0],
  ['', 0],
])('role "%s" may give %i of the commands', (role, count) => {
  // The count stands for the first commands in the order of `roomStateCmd`: role "2" must get
  // exactly the first four. Reordering that object changes what this expects.
  const allowed = Object.values(roomStateCmd).filter((command) => mayGive(role, { command } as RoomCommand))
  expect(allowed).toEqual(Object.values(roomStateCmd).slice(0, count))
})

test.each<[Partial<RoomUser>, string | undefined]>([
  [{ isOwn: true, userID: 'coach' }, '不可选择自己'],
  [{ userID: 'coach' }, '不可选择教练'],
  [{ isVideoAvailable: true }, '用户已离线'],
  [{ online: true }, '对方未打开摄像头'],
  [{ online: true, isVideoAvailable: true }, undefined],
])('choosing %j: %s', (some, refusal) => {
  // `some` is spread last, so it overrides the absent presence. The first row is own user and
  // coach at once, which pins that the own user is checked first.
  const user = { userID: '7', userType: '3', isTrial: false, isOwn: false, ...absent, ...some }
  expect(refusalOf(user, 'coach')).toBe(refusal)
})
