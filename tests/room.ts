import { onTestFinished, vi } from 'vitest'
import type { GroupConfig, LiveRole, RoomCourseInfo } from '@/api/records/rooms'
import { $TUIKit, startIm } from '@/platform/chat/im'
import { rtc } from '@/platform/live/rtc'
import type { RtcEngine, RtcEvents } from '@/platform/live/rtc-engine'
import { payloadOf, type RoomCommand } from '@/pages/room/protocol/commands'
import { phone, storage } from '@/shell'
import { notices } from '@/shell/notices'
import { followChat } from '@/start-up/chat'
import { ums, useIm } from '@/ums'
import { formatTime } from '@/utils/time'
import type { DemoName } from '../server/account/data/members.ts'
import { members } from '../server/account/members.ts'
import { groups } from '../server/chat/groups.ts'
import { rooms } from '../server/live/rooms.ts'
import { useSockets } from './chat'
import { inPage } from './in-page'
import { useLine } from './line'
import { member } from './studio'

export const roomId = 55

/** An engine that carries nothing, but knows what would be running. The test plays everybody else's part. */
function useFakeEngine() {
  const listeners = new Map<string, Set<(...told: unknown[]) => void>>()
  const fake = {
    isInRoom: false,
    camera: false,
    microphone: false,
    screen: false,
    pulled: new Set<string>(),
    /** Its answer to an entry; none for an entry that hangs. */
    result: 1 as number | undefined,
    emit: <Event extends keyof RtcEvents>(event: Event, ...told: Parameters<RtcEvents[Event]>) =>
      listeners.get(event)?.forEach((fn) => fn(...told)),
    showsUp(userId: string, { camera = false } = {}) {
      fake.emit('onRemoteUserEnterRoom', userId)
      if (camera) fake.emit('onUserVideoAvailable', { userId, available: true })
    },
  }
  const engine: Partial<RtcEngine> = {
    on: (event, fn) => void listeners.set(event, (listeners.get(event) ?? new Set()).add(fn as never)),
    off: (event, fn) => void (event === '*' ? listeners.clear() : listeners.get(event)?.delete(fn as never)),
    enterRoom() {
      fake.isInRoom = true
      queueMicrotask(() => fake.result !== undefined && fake.emit('onEnterRoom', fake.result))
    },
    exitRoom: () => (fake.isInRoom = false),
    startLocalPreview: () => (fake.camera = true),
    stopLocalPreview: () => (fake.camera = false),
    startLocalAudio: () => (fake.microphone = true),
    stopLocalAudio: () => (fake.microphone = false),
    startRemoteView: (userId) => fake.pulled.add(userId),
    stopRemoteView: (userId) => fake.pulled.delete(userId),
    startScreenCapture() {
      fake.screen = true
      fake.emit('onScreenCaptureStarted')
    },
    stopScreenCapture: () => (fake.screen = false),
  }
  const orNothing = new Proxy(engine, { get: (known, name) => Reflect.get(known, name) ?? (() => {}) })
  vi.spyOn(rtc, 'createInstance').mockReturnValue(orNothing as RtcEngine)
  return fake
}

const inMinutes = (minutes: number) => Date.now() + minutes * 60_000
export const serverTime = (moment: number) => formatTime(moment, 'YYYY-MM-DD HH:mm:ss')

/** A class in the local studio, with real chat in memory. The demo members have the ids 1 (plain), 2, 3 (coach), 4. */
export async function useClass(roles: Partial<Record<DemoName, LiveRole>>, course: RoomCourseInfo = {}) {
  const line = useLine()
  const { studio } = line
  const wires = useSockets(studio)
  const { demo } = studio.use(members)
  const chat = studio.use(groups)
  const [start, end] = [inMinutes(10), inMinutes(70)]
  const roleOf = (who: unknown) => Object.entries(roles).find(([name]) => demo[name as DemoName] === who)?.[1]
  const options = { allow_recording: true }
  studio
    .use(rooms)
    .offer((id) => (id === roomId ? { name: '流瑜伽', start, end, options, roleOf } : undefined))

  const groupID = String(roomId)
  const group = chat.open({ groupID, name: '云课堂' })
  const admit = (name: DemoName, UserType: LiveRole) =>
    chat.admit(groupID, String(demo[name].id), { fields: { UserType } })
  for (const [name, role] of Object.entries(roles)) admit(name as DemoName, role)

  phone.os = 'ios'
  startIm()
  followChat()
  // The first call brings the operations, which a test may want to disturb.
  await $TUIKit.getMyProfile().catch(() => undefined)
  onTestFinished(() => void useIm().logoutIm())

  return {
    line,
    engine: useFakeEngine(),
    admit,
    /** So many members more, who never come. */
    crowd(count: number) {
      for (let n = 0; n < count; n++) chat.admit(groupID, `pupil-${n}`, { fields: { UserType: '3' } })
    },
    /** What the server keeps. */
    config: (): Partial<GroupConfig> => JSON.parse(group.fields.GroupConfig ?? '{}'),
    /** Writes it and tells the group. A text goes as it is. */
    setConfig: (config: Partial<GroupConfig> | string) =>
      chat.setFields(
        groupID,
        { GroupConfig: typeof config === 'string' ? config : JSON.stringify(config) },
        '3',
      ),
    posts: () => line.calls.filter(({ path }) => path === 'cloudroom/room/setroomstate'),

    /** Opens a room's page as a demo member. */
    async open<Room>(as: 'plain' | 'vip' | 'coach', setup: () => Room, query = '') {
      await ums.authService.login(member(demo[as].id))
      storage.set('courseInfo', { start_at: serverTime(start), end_at: serverTime(end), ...course })
      storage.set('room_options', options)
      return inPage(setup, `pages/room/index?room_id=${roomId}&${query}`)
    },

    /** Somebody else's phone: it gives commands, and keeps those that it hears. */
    async phoneOf(name: DemoName) {
      const client = await wires.phoneOf(name)
      const heard: RoomCommand[] = []
      client.on('MESSAGE_RECEIVED', ({ data }) => {
        for (const { type, payload } of data)
          if (type === 'TIMCustomElem') heard.push(JSON.parse(payload.data))
      })
      async function give(command: RoomCommand) {
        const message = { to: groupID, conversationType: 'GROUP', needReadReceipt: true } as const
        await client.sendMessage(client.createCustomMessage({ ...message, payload: payloadOf(command) }))
        await settle()
      }
      return { client, heard, give }
    },
  }
}

/** Until all that is under way in memory has arrived. */
export const settle = () => new Promise((done) => setImmediate(done))

export const toastIs = (text: string) => vi.waitUntil(() => notices.toast?.text === text)

/** Answers the dialog that comes next, and tells what it said. */
export async function answer(confirmed: boolean) {
  const shown = await vi.waitUntil(() => notices.dialogs[0])
  shown.answer(confirmed)
  return shown.content
}
