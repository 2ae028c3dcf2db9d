/*
 * Checks the chat pages' logic, from conversations and groups down to the text of a row. The cases
 * that need a server log a member in through `logIn` and then work with the shared store and
 * `$TUIKit`, spying on calls where their number matters. The others mount one component or call
 * the pure functions with tables of input.
 */
import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick } from 'vue'
import { $TUIKit, startIm, type Conversation, type GroupProfile } from '@/platform/chat/im'
import { pages } from '@/shell'
import { useTimStore } from '@/store'
import { ums } from '@/ums'
import { groups } from '../../../../server/chat/groups.ts'
import { useSockets } from '../../../../tests/chat'
import { inPage } from '../../../../tests/in-page'
import { member, useStudio } from '../../../../tests/studio'
import { TUIConversationServer } from '../TUICore/server/conversation-server'
import { TUIGroupServer } from '../TUICore/server/group-server'
import { openChat } from './open-chat'
import { conversationNameOf, rowOf } from './TUIConversation/conversation-row'
import { groupName, useNewChat } from './TUIConversation/use-new-chat'
import { rightsIn } from './TUIGroup/group-rules'
import ManageName from './TUIGroup/ManageName.vue'
import { useMembers } from './TUIGroup/use-members'

/**
 * Waits for the store's own `isLogin` after the login call, so that a test can use the chat at
 * once. The studio comes back for tests that need more of it.
 */
async function logIn() {
  const studio = useStudio()
  useSockets(studio)
  startIm()
  await ums.authService.login(member(1))
  await vi.waitUntil(() => useTimStore().isLogin)
  return studio
}

test('a class is listed under its own name, which is asked for once; a logout empties the list', async () => {
  await logIn()
  const tim = useTimStore()
  const lookUp = vi.spyOn($TUIKit, 'getConversationProfile')
  const server = new TUIConversationServer()
  await server.getConversationList()
  // Pinning changes the list after the name is known; the name must outlast that without a second
  // lookup.
  await server.pinConversation('GROUP@TGS#class', true)
  await vi.waitUntil(() => tim.conversationList[0]?.isPinned)
  expect(conversationNameOf(tim.conversationList[0]!)).toBe('肩颈舒缓小班')
  expect(lookUp).toHaveBeenCalledOnce()

  await ums.authService.logout()
  expect(tim.conversationList).toEqual([])
})

test('of two quick taps on different rows, the first opens its own chat and the second nothing', async () => {
  await logIn()
  await inPage(() => ({}))
  // Both taps fall before either has ended. `once` in open-chat lets the first through, so page
  // and store agree on C2C2.
  await Promise.all([
    openChat({ conversationID: 'C2C2' }, '苏念'),
    openChat({ conversationID: 'C2C3' }, '别人'),
  ])
  expect(pages().at(-1)?.query).toEqual({ conversationName: '苏念' })
  expect(useTimStore().conversationID).toBe('C2C2')
})

test('after a chat that didn’t open, other people get a group of their own', async () => {
  await logIn()
  // The type in the query makes `create` found a group; without it, a single chat would open.
  const { choice, create } = await inPage(
    useNewChat,
    'pages/TUIKit/TUIPages/TUIConversation/create?type=Public',
  )
  choice.users.push(
    ...['2', '3'].map((userID) => ({ userID, nick: userID, avatar: '', isChosen: userID === '2' })),
  )
  const found = vi.spyOn($TUIKit, 'createGroup')
  // With no profile to be had, `open` never replaces the page, so the same page can be tapped
  // again.
  vi.spyOn($TUIKit, 'getConversationProfile').mockRejectedValue(new Error('down'))
  await create()
  // The group of the first tap is remembered, so this one creates nothing.
  await create()
  // Toggling both turns the choice from user 2 to user 3. The watcher that forgets the old group
  // needs the tick before the next `create`.
  choice.users.forEach(choice.toggle)
  await nextTick()
  await create()
  // Three taps, two groups.
  expect(found.mock.calls.map(([{ memberList }]) => memberList)).toEqual([
    [{ userID: '2' }],
    [{ userID: '3' }],
  ])
})

test('a group whose end was answered unheard is ended by the next tap', async () => {
  await logIn()
  const { group } = (await $TUIKit.createGroup({ name: '晨练', type: 'Public', avatar: '', memberList: [] }))
    .data
  // Has to come before the server object is made, which takes its group from the store's
  // conversation at that moment.
  useTimStore().setConversation({ conversationID: `GROUP${group.groupID}`, groupProfile: group })
  const server = new TUIGroupServer()
  // The group is gone before the server object asks, so its own request is refused with `noGroup`,
  // which it treats as done.
  await $TUIKit.dismissGroup(group.groupID)
  await server.dismissGroup(group.groupID)
  expect(server.group.value).toBeUndefined()
})

test('150 members come in two pages, without managers and those who have no role', async () => {
  const { open, admit } = (await logIn()).use(groups)
  open({ groupID: '9', name: '云课堂' })
  // Member 1 has an empty UserType and member 2 has '5', the two that stay hidden; all others have
  // '3'.
  for (let id = 1; id <= 150; id++) admit('9', String(id), { fields: { UserType: ['', '5'][id - 1] ?? '3' } })
  const members = useMembers('9')
  // The first page holds 100 members, less the two hidden ones.
  await vi.waitUntil(() => members.listed.length === 98)
  // The second call comes while the first is under way and must add nothing: 150 fetched, not 200,
  // and 148 of them listed.
  await Promise.all([members.loadMore(), members.loadMore()])
  expect([members.listed.length, members.fetchedCount]).toEqual([148, 150])
})

test('a new name shows at once, and the old one again when it is refused', async () => {
  let refuse = () => {}
  // Stays unanswered until `refuse` is called, which leaves time to see the new name before the
  // refusal.
  const rename = () => new Promise((_, reject) => (refuse = reject))
  const root = document.createElement('div')
  createApp(() => h(ManageName, { data: { groupID: '9', name: '旧名' }, isAuth: true, rename })).mount(root)
  root.querySelector('button')!.click()
  await nextTick()
  const field = Object.assign(root.querySelector('input')!, { value: '新名' })
  for (const event of ['input', 'blur']) field.dispatchEvent(new Event(event))
  await nextTick()
  expect(root.textContent).toContain('新名')
  refuse()
  await vi.waitUntil(() => root.textContent?.includes('旧名'))
})

// A count of 100 is cut to 99+, a muted chat moves its 5 into the line, and a muted chat with
// nothing unread shows no sign at all.
test.each<[Partial<Conversation>, object]>([
  [{ unreadCount: 100 }, { badge: '99+', hasDot: false, lastLine: '[图片]', time: '' }],
  [
    { unreadCount: 5, messageRemindType: 'AcceptNotNotify' },
    { badge: '', hasDot: true, lastLine: '[5条][图片]' },
  ],
  [{ messageRemindType: 'AcceptNotNotify' }, { badge: '', hasDot: false, lastLine: '[图片]' }],
])('the row of %j', (some, row) => {
  // A `lastTime` of 0 counts as no time, and a message that isn't text shows its `messageForShow`.
  const lastMessage = { lastTime: 0, type: 'TIMImageElem', messageForShow: '[图片]' } as const
  expect(rowOf({ conversationID: 'C2C2', lastMessage, ...some })).toMatchObject(row)
})

test.each([
  [['甲', ''], '甲,1、我'],
  [['甲', '乙', '丙', '丁'], '甲,乙,丙'],
])('a group of %j is called %s', (nicks, name) => {
  // The ids are the positions, so the second person, who has no nick, is called 1.
  const chosen = nicks.map((nick, index) => ({ userID: String(index), nick, avatar: '' }))
  expect(groupName(chosen, { userID: '9', nick: '我', avatar: '' })).toBe(name)
})

// The pictures are 5 less one for adding and one for removing: 3 for the owner of a Private group,
// 4 for that of an AVChatRoom, 5 for those who can do neither.
test.each([
  ['Private', 'Owner', { addsMembers: true, dismisses: false, managesAdmins: false, pictures: 3 }],
  ['AVChatRoom', 'Owner', { addsMembers: false, dismisses: true, managesAdmins: false, pictures: 4 }],
  ['Public', 'Admin', { editsNotice: true, dismisses: false, pictures: 5 }],
  ['Public', 'Member', { editsNotice: false, isOwner: false, pictures: 5 }],
])('in a group of the type %s, what its %s is offered', (type, role, rights) => {
  expect(rightsIn({ type, selfInfo: { role } } as GroupProfile)).toMatchObject(rights)
})
