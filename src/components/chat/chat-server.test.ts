import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { $TUIKit, startIm, type ImClient } from '@/platform/chat/im'
import { useTimStore } from '@/store'
import { ums } from '@/ums'
import { say, textsOf, useSockets } from '../../../tests/chat'
import { member, useStudio } from '../../../tests/studio'
import { TUIChatServer } from './chat-server'

const tim = useTimStore()
let fresh: ImClient

beforeEach(async () => {
  const wires = useSockets(useStudio())
  startIm()
  // The first call brings the operations.
  await $TUIKit.getMyProfile().catch(() => undefined)
  await ums.authService.login(member(1))
  await vi.waitUntil(() => tim.isLogin)
  fresh = await wires.phoneOf('fresh')
  return () => ums.authService.endSession()
})

function open(conversationID: string) {
  tim.setConversationID(conversationID)
  const server = new TUIChatServer()
  onTestFinished(() => server.destroyed())
  return server
}

/** The next page of messages arrives when the function that comes back is called. */
function holdNextPage() {
  const { getMessageList } = $TUIKit
  let letGo = () => {}
  const held = new Promise<void>((resolve) => (letGo = resolve))
  vi.spyOn($TUIKit, 'getMessageList').mockImplementationOnce(async (which) => {
    const page = await getMessageList(which)
    await held
    return page
  })
  return letGo
}

test('a quick message goes to the person on the screen, while the store still describes the chat before', async () => {
  tim.setConversation({
    conversationID: 'C2C2',
    type: 'C2C',
    userProfile: { userID: '2', nick: '', avatar: '' },
  })
  const { data } = await open('C2C4').sendTextMessage('你好')
  expect(data.message).toMatchObject({ to: '4', status: 'success' })
})

test('a late page stays out of the chat that was opened since; the chat below keeps its own', async () => {
  const letGo = holdNextPage()
  const below = open('C2C2')
  open('C2C4')
  await say(fresh, 'C2C1', '在吗')
  letGo()
  await vi.waitUntil(() => below.messageList.value.length)
  expect(textsOf(tim.messageList)).toEqual(['在吗'])

  below.updateStore()
  expect([tim.conversationID, tim.messageList.length]).toEqual(['C2C2', 20])
})

test('an answer given in a second chat page with the same person stands in the first one, too', async () => {
  const below = open('C2C4')
  const above = open('C2C4')
  await say(fresh, 'C2C1', '在吗')
  await above.sendTextMessage('在')
  await say(fresh, 'C2C1', '好')
  expect([below, above].map(({ messageList }) => textsOf(messageList.value))).toEqual([
    ['在吗', '在', '好'],
    ['在吗', '在', '好'],
  ])
})

test('what arrives while pages load neither vanishes nor doubles, also after two pulls at once', async () => {
  const texts = Array.from({ length: 32 }, (_, index) => String(index))
  for (const text of texts.slice(0, 30)) await say(fresh, 'C2C1', text)
  const early = say(fresh, 'C2C1', '30')
  const letGo = holdNextPage()
  const server = open('C2C4')
  await early
  await say(fresh, 'C2C1', '31')
  letGo()
  await server.getHistoryMessageList()
  await Promise.all([server.getHistoryMessageList(), server.getHistoryMessageList()])
  expect(textsOf(tim.messageList)).toEqual(texts)
  expect(await server.getHistoryMessageList()).toBeUndefined()
})

test('a chat that was open when its session ended is there after the login, with what came meanwhile', async () => {
  await say(fresh, 'C2C1', '在吗')
  const server = open('C2C4')
  await vi.waitUntil(() => server.messageList.value.length)
  ums.authService.endSession()
  await say(fresh, 'C2C1', '明天来吗')
  await ums.authService.login(member(1))
  await vi.waitUntil(() => textsOf(server.messageList.value).includes('明天来吗'))
  expect(textsOf(server.messageList.value)).toEqual(['在吗', '明天来吗'])
  expect(server.conversation.value.conversationID).toBe('C2C4')
})

test('a refused message stays with its mark; a deleted one is gone, also after a return', async () => {
  const stranger = open('GROUP@TGS#demo1')
  await expect(stranger.sendTextMessage('你好')).rejects.toMatchObject({ code: 10007 })
  expect(tim.messageList).toMatchObject([{ status: 'fail' }])

  const server = open('C2C4')
  const { data } = await server.sendTextMessage('一')
  await server.sendTextMessage('二')
  await server.deleteMessage([data.message])
  expect(textsOf(tim.messageList)).toEqual(['二'])
  await open('C2C4').getHistoryMessageList()
  expect(textsOf(tim.messageList)).toEqual(['二'])
})
