/*
 * Tests who may set the state of a class, who may record it, and who is introduced to the others
 * in its room. Each test builds its own studio with a clock it can move; as() signs a demo person
 * in and returns post for the routes and dial for a line to the signalling. Because post gives
 * back the code of a refusal, an expectation names the exact reason.
 */
import { expect, test } from 'vitest'
import type { FromRoom, ToRoom } from '../../src/platform/live/browser/signals.ts'
import type { DemoName } from '../account/data/members.ts'
import { members } from '../account/members.ts'
import { sessions } from '../account/sessions.ts'
import { groups } from '../chat/groups.ts'
import { socket } from '../socket.ts'
import { createStudio } from '../studio.ts'
import { demoRoomIds } from './data/demo-rooms.ts'

const room_id = demoRoomIds.open

function liveStudio() {
  const clock = { now: Date.now() }
  const studio = createStudio({ now: () => clock.now })

  function as(name: DemoName) {
    const { access_token } = studio.use(sessions).start(studio.use(members).demo[name])
    const headers = { Authorization: `Bearer ${access_token}`, 'Content-Type': 'application/json' }
    /** The code of a refusal; "done" for none. */
    async function post(path: string, body: object = {}) {
      // The body is spread last, so a test can put another room_id in place of the open class.
      const init = { method: 'POST', headers, body: JSON.stringify({ room_id, ...body }) }
      return (await (await studio.app.request(`/api/${path}`, init)).json()).code ?? 'done'
    }
    function dial() {
      const heard: FromRoom[] = []
      const line = studio.use(socket).connect(access_token, (text) => {
        const { channel, data } = JSON.parse(text)
        // Other channels share this line, and their messages would upset the exact lists that the
        // tests compare.
        if (channel === 'rtc') heard.push(data)
      })!
      return {
        heard,
        close: line.close,
        say: (data: ToRoom) => line.receive(JSON.stringify({ channel: 'rtc', data })),
      }
    }
    return { post, dial, enter: () => post('cloudroom/room/enter') }
  }

  const status = () => JSON.parse(studio.use(groups).need(String(room_id)).fields.GroupConfig!).status
  return { as, clock, status }
}

test('only those who run a class set its state, and it runs over its time by itself', async () => {
  const { as, clock, status } = liveStudio()
  const [coach, member] = [as('coach'), as('plain')]
  await Promise.all([coach.enter(), member.enter()])
  expect(await coach.post('cloudroom/room/setroomstate', { status: 1 })).toBe('done')
  expect(await member.post('cloudroom/room/setroomstate', { status: 0 })).toBe('NOT_A_HOST')
  expect(status()).toBe(1)

  // The class starts at most 15 minutes from now and lasts 60, so 80 minutes are past its end, yet
  // too few for the demo to plan the next one.
  clock.now += 80 * 60_000
  // This route sets no state itself; the 4 comes from the task that setroomstate left for the end
  // of the class.
  await member.post('cloudroom/room/info')
  expect(status()).toBe(4)
})

test('one manager records at a time, and nobody else at all', async () => {
  const { as } = liveStudio()
  const [member, first, second] = [as('plain'), as('vip'), as('fresh')]
  // Has to come before entering, since the role is written into the chat group on entry and
  // recording reads it from there.
  for (const manager of [first, second]) await manager.post('demo/live-class', { asManager: true })
  await Promise.all([member, first, second].map(({ enter }) => enter()))

  const answers = []
  // One after another, because the order decides the answers: the first manager must hold the
  // recording before the second asks for it.
  for (const who of [member, first, second]) answers.push(await who.post('cloudroom/room/recording-start'))
  for (const who of [second, first]) answers.push(await who.post('cloudroom/room/recording-stop'))
  expect(answers).toEqual([
    'RECORDING_START_FAILED',
    'done',
    'RECORDING_EXIST',
    'RECORDING_NOT_EXIST',
    'done',
  ])
})

test('nobody is introduced to a room without its entry, or under another name', async () => {
  const { as } = liveStudio()
  const [coach, member] = [as('coach'), as('plain')]
  await coach.enter()
  const [inside, outside] = [coach.dial(), member.dial()]
  inside.say({ type: 'enter', roomId: room_id, userId: '3' })

  outside.say({ type: 'enter', roomId: room_id, userId: '1' })
  // Without a seat this is dropped without an answer, so it shows up in neither list below.
  outside.say({ type: 'signal', to: '3', signal: { wants: ['camera'] } })
  await member.enter()
  // Now the entry is there but the name is the coach's, which makes the second refusal.
  outside.say({ type: 'enter', roomId: room_id, userId: '3' })
  outside.say({ type: 'enter', roomId: room_id, userId: '1' })
  outside.close()

  expect(outside.heard.map(({ type }) => type)).toEqual(['refused', 'refused', 'entered'])
  expect(inside.heard.map(({ type }) => type)).toEqual(['entered', 'came', 'left'])
})
