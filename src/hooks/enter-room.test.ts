/*
 * Runs room entry, a reloaded room and the opening of a class chat against a fake chat client and
 * a scripted server line. The setup logs member 1 in, so chatLogins begins with '1' in each test.
 * letIn sets the server's answer to an entry, and the signature in that answer decides how the
 * fake login behaves. Outcomes are read from the page stack, storage, the notices and the order of
 * names in chatLogins.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { $TUIKit, im, startIm, type Conversation, type ImClient } from '@/platform/chat/im'
import { ServiceError } from '@/platform/service'
import { back, pages, push, storage } from '@/shell'
import { notices } from '@/shell/notices'
import { topPage } from '@/shell/navigation/stack'
import { useTimStore } from '@/store'
import { ums, useIm } from '@/ums'
import { inPage } from '../../tests/in-page'
import { useLine } from '../../tests/line'
import { settle } from '../../tests/room'
import { member } from '../../tests/studio'
import { enterRoom, passFor } from './enter-room'
import { openChatConversation } from './open-chat-conversation'

/** Who logged in to chat, one after the other. */
let chatLogins: string[]
/**
 * What the fake client finds; undefined makes it throw. Nothing resets it between tests, so a test
 * that depends on it sets it first.
 */
let conversation: Conversation | undefined
const done = { code: 0, data: null } as const
const client: Partial<ImClient> = {
  async login({ userID, userSig }) {
    // Thrown before the push, so a refused login leaves no name in chatLogins.
    if (userSig === 'expired') throw new ServiceError(70001, '签名已过期')
    chatLogins.push(userID)
    // The member goes back while the login is still pending, so the check after it in joinChat
    // finds another page on top.
    if (userSig === 'slow') await back()
    return done
  },
  logout: async () => done,
  setMessageRead: async () => done,
  async getConversationProfile() {
    if (!conversation) throw new ServiceError(10010, '群组不存在')
    return { code: 0, data: { conversation } }
  },
}

const top = () => {
  const page = pages().at(-1)!
  return [page.route, page.query]
}
const home = ['pages/index/index', {}]
const lesson = { room: 77, route: '/pages/room/user', courseInfo: { course_name: '流瑜伽' } } as const

let line: ReturnType<typeof useLine>
beforeEach(async () => {
  im.use({ create: () => client as ImClient })
  startIm()
  chatLogins = []
  line = useLine()
  await inPage(() => undefined)
  await ums.authService.login(member(1))
  // The session's login may return before chat has the member; waiting here keeps '1' ahead of
  // what a test adds.
  await vi.waitUntil(() => chatLogins.length)
})

const letIn = (answer: object) => {
  line.trouble = ({ path }) => (path === 'cloudroom/room/enter' ? Response.json(answer) : undefined)
}

test('a double tap enters once; after the class chat knows the member by their own name again', async () => {
  letIn({ user_id: 'guest-9', user_sig: 'sig' })
  // Both calls start before either has finished, so the second meets the shared busy guard and
  // sends no request of its own.
  await Promise.all([
    enterRoom({ ...lesson, query: { course_plan_id: 5 } }),
    enterRoom({ ...lesson, query: { course_plan_id: 5 } }),
  ])
  expect(top()).toEqual(['pages/room/user', { room_id: '77', course_plan_id: '5' }])
  expect(line.calls.filter(({ path }) => path === 'cloudroom/room/enter')).toHaveLength(1)
  expect([storage.get('user_id'), storage.get('courseInfo')]).toEqual(['guest-9', lesson.courseInfo])

  await back()
  // Leaving the page starts the login under the member's own name without awaiting it, hence the
  // wait for a third entry.
  await vi.waitUntil(() => chatLogins.length === 3)
  expect(chatLogins).toEqual(['1', 'guest-9', '1'])
})

test('a reloaded room asks for its pass again, stores no signature, and keeps its name in chat until it goes', async () => {
  letIn({ user_id: 'guest-9', user_sig: 'secret' })
  await push('/pages/room/user')
  // The page was pushed without enterRoom, and the test before cleared its pass on going back, so
  // passFor has to ask the server.
  expect(await passFor(topPage.value!, 77)).toEqual({ roomId: 77, userId: 'guest-9', userSig: 'secret' })
  expect(JSON.stringify(storage.keys().map((key) => storage.get(key)))).not.toContain('secret')

  // As the restored session does, a moment after the start.
  useIm().loginIm({ userId: 1 })
  // Gives a wrongly started login time to show: member 1 must not replace guest-9 while the room's
  // page is open.
  await settle()
  expect(chatLogins).toEqual(['1', 'guest-9'])
  await back()
  await vi.waitUntil(() => chatLogins.length === 3)
  expect(chatLogins).toEqual(['1', 'guest-9', '1'])
})

test('no room opens for a member who has gone back while the server was asked', async () => {
  let letThrough = () => {}
  const answer = Response.json({ user_id: 'guest-9', user_sig: 'sig' })
  const slow = new Promise<Response>((done) => (letThrough = () => done(answer)))
  // Holds the answer until letThrough runs. Entry began on the order list, but home is on top when
  // the answer comes, so it ends before any chat login.
  line.trouble = () => slow
  await push('/pages/order/list/index')
  const entering = enterRoom(lesson)
  await back()
  letThrough()
  await entering
  expect(top()).toEqual(home)
})

test('nor for one who has gone back during the login to chat, where they are themselves again', async () => {
  letIn({ user_id: 'guest-9', user_sig: 'slow' })
  await push('/pages/order/list/index')
  await enterRoom(lesson)
  expect(top()).toEqual(home)
  // Here guest-9 had already reached chat when the member left, so their own name must be put
  // back.
  await vi.waitUntil(() => chatLogins.length === 3)
  expect(chatLogins).toEqual(['1', 'guest-9', '1'])
})

// The first row stops before the server is asked; the second gets an answer without user_id, which
// ends the entry without a notice.
test.each([
  ['no room', { ...lesson, room: '' }, {}, '获取课堂信息失败'],
  ['a member whom the server keeps out', lesson, {}, undefined],
  [
    'a login that chat refuses',
    lesson,
    { user_id: 'guest-9', user_sig: 'expired' },
    '无法进入课堂：签名已过期',
  ],
])('%s: the member stays', async (_, entry, answer, text) => {
  letIn(answer)
  await enterRoom(entry)
  expect(top()).toEqual(home)
  // The refused chat login speaks through a dialog, the missing room through a toast; undefined
  // means that neither appeared.
  expect(notices.dialogs[0]?.content ?? notices.toast?.text).toBe(text)
})

test('the chat of a class doesn’t open for somebody who went back while it was asked for', async () => {
  conversation = { conversationID: 'GROUP77' }
  await push('/pages/order/detail/index')
  // Going back inside the request makes the page on top differ from the one noted at the start, so
  // the chat page isn't pushed.
  vi.spyOn($TUIKit, 'getConversationProfile').mockImplementationOnce(async () => {
    await back()
    return { code: 0, data: { conversation: conversation! } }
  })
  await openChatConversation(77)
  expect(top()).toEqual(home)
})

test('the chat of a class opens under its name, and never stays with the chat before', async () => {
  useTimStore().setConversation({ conversationID: 'C2C5' })
  conversation = undefined
  await openChatConversation(77)
  expect(notices.toast?.text).toBe('暂无信息获取失败')
  // The new id is stored before the profile is asked for, so even a failed request leaves nothing
  // of C2C5.
  expect(useTimStore().conversation).toEqual({ conversationID: 'GROUP77' })

  const groupCustomField = [{ key: 'RoomName', value: '流瑜伽' }]
  conversation = { conversationID: 'GROUP77', groupProfile: { groupID: '77', groupCustomField } }
  await openChatConversation(77)
  expect(top()).toEqual(['pages/TUIKit/TUIPages/TUIChat/index', { conversationName: '流瑜伽' }])
})
