/*
 * Runs the browser's chat client against the studio's own server, over sockets that a test can
 * make deaf, take down or cut. Every test begins with a new studio and two phones that are logged
 * in: plain is member 1 and writes to C2C4, fresh is member 4 and writes to C2C1. The clock is
 * fake, so a call that has to time out is held as a promise first, then the clock is moved, and
 * only then is the outcome awaited.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { groups } from '../../../../server/chat/groups.ts'
import { say, textsOf, useSockets } from '../../../../tests/chat'
import { useStudio } from '../../../../tests/studio'
import type { ChatMessage, ImClient, NewGroup } from '../im'
import { createImClient } from './im-client'
import { patience } from './session'

let studio: ReturnType<typeof useStudio>
let wires: ReturnType<typeof useSockets>
/** Members 1 and 4, who have never written to each other. */
let plain: ImClient
let fresh: ImClient

beforeEach(async () => {
  // Comes first, so that the timers of the studio and the sockets are fake as well.
  vi.useFakeTimers()
  // The server reads the same fake clock, which the time limit on withdrawals depends on.
  studio = useStudio({ now: () => Date.now() })
  wires = useSockets(studio)
  plain = await wires.phoneOf('plain')
  fresh = await wires.phoneOf('fresh')
  // Vitest runs the function that comes back after each test.
  return () => vi.useRealTimers()
})

/**
 * The list goes on filling as events arrive, so it has to be set up before the messages are sent.
 */
function heardBy(client: ImClient, event: `MESSAGE_${'RECEIVED' | 'MODIFIED' | 'REVOKED' | 'READ_BY_PEER'}`) {
  const heard: ChatMessage[] = []
  client.on(event, ({ data }) => heard.push(...data))
  return heard
}

const history = async (client: ImClient, conversationID: string) =>
  (await client.getMessageList({ conversationID, count: 100 })).data.messageList
const unread = async (client: ImClient, id: string) =>
  (await client.getConversationProfile(id)).data.conversation.unreadCount
/**
 * Gives 0 for a call that works and the error's code for one that fails. It handles the rejection
 * from the start, so a call may fail while the clock is being moved without counting as unhandled.
 */
const codeOf = (call: Promise<unknown>) =>
  call.then(
    () => 0,
    ({ code }) => code,
  )

test('50 messages each way over a line that loses answers and then breaks arrive once and in order', async () => {
  const heard = [heardBy(fresh, 'MESSAGE_RECEIVED'), heardBy(plain, 'MESSAGE_RECEIVED')]
  const texts = Array.from({ length: 50 }, (_, index) => String(index))
  const sends = []
  for (const text of texts) {
    // Each trouble lasts ten rounds of 100 ms: answers are lost for messages 10 to 19, the line is
    // down for 20 to 29, and from 30 on it works again.
    if (text === '10') wires.isDeaf = true
    if (text === '20') Object.assign(wires, { isDeaf: false, isDown: true }).cut()
    if (text === '30') wires.isDown = false
    sends.push(say(plain, 'C2C4', text), say(fresh, 'C2C1', text))
    await vi.advanceTimersByTimeAsync(100)
  }
  await Promise.all(sends)
  // A repeated message would make a list longer than 50, and one that overtook another would
  // change the order.
  expect(heard.map(textsOf)).toEqual([texts, texts])
  // Both directions lie in the same chat: 50 + 50.
  expect(await history(plain, 'C2C4')).toHaveLength(100)
})

test('a message that finds no line is marked, stays in the chat, and arrives once when it is sent again', async () => {
  const heard = heardBy(fresh, 'MESSAGE_RECEIVED')
  Object.assign(wires, { isDown: true }).cut()
  const outcome = codeOf(say(plain, 'C2C4', '在吗'))
  await vi.advanceTimersByTimeAsync(patience)
  expect(await outcome).toBe('timeout')

  wires.isDown = false
  await vi.advanceTimersByTimeAsync(5000)
  const [failed] = await history(plain, 'C2C4')
  // The line is back, but nothing goes out by itself: the message stays failed and the other phone
  // has heard nothing.
  expect([failed?.status, heard]).toEqual(['fail', []])

  // Sent twice at once, as by a double tap. Both carry the same ID, so the other phone hears it
  // once.
  await Promise.all([plain.resendMessage(failed!), plain.resendMessage(failed!)])
  expect(textsOf(heard)).toEqual(['在吗'])
  expect(await history(plain, 'C2C4')).toMatchObject([{ status: 'success' }])
})

test('a line that died without a sign is replaced, and the mark goes from a message that did arrive', async () => {
  const changes = heardBy(plain, 'MESSAGE_MODIFIED')
  wires.isDeaf = true
  void codeOf(say(plain, 'C2C4', '在吗'))
  await vi.advanceTimersByTimeAsync(patience)
  wires.isDeaf = false
  await vi.advanceTimersByTimeAsync(1000)
  // The server took the message and only its answer was lost. The timeout marks it as failed, and
  // the new line brings the news that it arrived, without a second sending.
  expect(changes.map(({ status }) => status)).toEqual(['fail', 'success'])
})

test('reading clears the count and tells the author; a withdrawal hides the words, for two minutes', async () => {
  const read = heardBy(plain, 'MESSAGE_READ_BY_PEER')
  const first = await say(plain, 'C2C4', '一')
  const second = await say(plain, 'C2C4', '二')
  expect(await unread(fresh, 'C2C1')).toBe(2)

  // Only the author may withdraw a message. The conversation is renamed because the same chat is
  // C2C1 from the reader's side.
  expect(await codeOf(fresh.revokeMessage({ ...second, conversationID: 'C2C1' }))).not.toBe(0)
  await plain.revokeMessage(second)
  // The withdrawn message keeps its place with an empty text, and it no longer counts as unread: 2
  // becomes 1.
  expect(textsOf(await history(fresh, 'C2C1'))).toEqual(['一', ''])
  expect(await unread(fresh, 'C2C1')).toBe(1)

  await fresh.setMessageRead({ conversationID: 'C2C1' })
  expect([await unread(fresh, 'C2C1'), read[0]?.isPeerRead]).toEqual([0, true])

  // One second past the two minutes, so the first message can't be withdrawn any more.
  await vi.advanceTimersByTimeAsync(121_000)
  expect(await codeOf(plain.revokeMessage(first))).toBe(20016)
})

test('nobody speaks as another member or as the server', async () => {
  const heard = heardBy(fresh, 'MESSAGE_RECEIVED')
  const address = { to: '4', conversationType: 'C2C', needReadReceipt: true } as const
  const draft = () =>
    plain.createCustomMessage({ ...address, payload: { data: '', description: '', extension: '' } })
  // The false sender and nick don't get through: the message arrives under the name of the member
  // who is logged in.
  await plain.sendMessage({ ...draft(), from: '3', nick: '教练' })
  expect(heard).toMatchObject([{ from: '1', nick: '林小满' }])

  // A group tip is something that the server announces, so a member who sends one is refused.
  const tip = { type: 'TIMGroupTipElem', payload: { operationType: 6, operatorID: '3' } } as const
  expect(await codeOf(plain.sendMessage({ ...draft(), ...tip }))).toBe(2500)
  expect(await codeOf(createImClient().login({ userID: '3', userSig: 'made up' }))).toBe(70001)
})

test('a group that was made unheard isn’t made twice, but a later one of the same people is new', async () => {
  const wish: NewGroup = { name: '晨练', type: 'Public', avatar: '', memberList: [{ userID: '4' }] }
  wires.isDeaf = true
  const outcome = codeOf(plain.createGroup(wish))
  await vi.advanceTimersByTimeAsync(patience)
  expect(await outcome).toBe('timeout')

  wires.isDeaf = false
  await vi.advanceTimersByTimeAsync(5000)
  // The first call repeats the unheard wish with its old ticket and gets the group that was
  // already made, 1001. That answer uses the ticket up, so the next call makes 1002.
  const made = [await plain.createGroup(wish), await plain.createGroup(wish)]
  expect(made.map(({ data }) => data.group.groupID)).toEqual(['@TGS#1001', '@TGS#1002'])
})

test('a group lets in, listens to and obeys only those who have the right', async () => {
  // The wish names member 4 as owner, but the refusals below show that this gives her no such
  // right.
  const wish: NewGroup = {
    name: '晨练',
    type: 'Public',
    avatar: '',
    memberList: [{ userID: '4', role: 'Owner' }],
  }
  const { groupID } = (await plain.createGroup(wish)).data.group
  const stranger = await wires.phoneOf('vip')
  // Counted in seconds, so this mutes member 4 for the next minute.
  studio.use(groups).admit(groupID, '4', { muteUntil: Date.now() / 1000 + 60 })

  const refused = [
    say(stranger, `GROUP${groupID}`, '你好'),
    history(stranger, `GROUP${groupID}`),
    stranger.joinGroup({ groupID, type: 'Public' }),
    say(fresh, `GROUP${groupID}`, '你好'),
    fresh.updateGroupProfile({ groupID, name: '我的' }),
    fresh.deleteGroupMember({ groupID, userIDList: ['1'] }),
    fresh.dismissGroup(groupID),
    plain.deleteGroupMember({ groupID, userIDList: ['1'] }),
  ]
  // In the order of the calls: the stranger may not write, read or join; member 4 is muted and may
  // not rename the group, remove anyone or dismiss it; and the owner can't remove herself.
  expect(await Promise.all(refused.map(codeOf))).toEqual([
    10007, 10007, 10015, 10017, 10007, 10007, 10007, 10004,
  ])

  await plain.dismissGroup(groupID)
  expect(await codeOf(history(fresh, `GROUP${groupID}`))).toBe(10010)
  // Members learn of the end in the system's conversation, since the group's own can no longer be
  // read.
  expect((await history(fresh, '@TIM#SYSTEM')).at(-1)?.payload).toMatchObject({ operationType: 5 })
})
