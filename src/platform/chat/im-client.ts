/*
 * Runs the chat client's operations as questions over one web socket per login. Each question
 * carries an id, and the answer with the same id settles its promise; an arrival with an `event`
 * goes to the listeners instead. `login` opens the line that later questions share; `logout` or a
 * kick-out drops it, and questions are then refused until the next login. A line that closes by
 * itself is replaced only by another `login`.
 */
import { appConfig } from '@/config/app'
import type { ChatMessage, Conversation, GroupProfile, ImAnswer, ImClient, ImEvent, ImListener } from './im'
import { ServiceError } from '../service'

/** What the socket brings: the answer to a question, or an event that nobody asked for. */
type Arrival =
  { id: string; code: number; message?: string; data: unknown } | { event: ImEvent; data: unknown }

/**
 * The counter keeps apart ids made in the same millisecond; the time does so after a reload, when
 * the counter starts again.
 */
let lastId = 0
const newId = () => `${Date.now()}-${++lastId}`

function openLine(userSig: string, onEvent: (event: ImEvent, data: unknown) => void) {
  const url = new URL('socket', appConfig.baseUrl.replace(/^http/, 'ws'))
  url.searchParams.set('token', userSig)
  const socket = new WebSocket(url)
  const open = new Promise((done) => socket.addEventListener('open', done))

  const questions = new Map<string, (arrival: Exclude<Arrival, { event: ImEvent }>) => void>()
  socket.addEventListener('message', ({ data: text }) => {
    const { channel, data } = JSON.parse(text) as { channel: string; data: Arrival }
    if (channel !== 'im') return
    if ('event' in data) onEvent(data.event, data.data)
    else questions.get(data.id)?.(data)
  })
  const closed = new Promise<never>((_, fail) =>
    socket.addEventListener('close', () => fail(new ServiceError('closed', '聊天服务连接已断开'))),
  )
  // A line may close while no question waits, as after `logout`; without this the browser would
  // report an unhandled rejection.
  closed.catch(() => undefined)

  async function ask<T>(what: string, given: unknown): Promise<ImAnswer<T>> {
    const id = newId()
    const answered = new Promise<ImAnswer<T>>((resolve, reject) => {
      questions.set(id, ({ code, message = '', data }) =>
        code ? reject(new ServiceError(code, message)) : resolve({ code: 0, data: data as T }),
      )
    })
    // Waits while the socket is connecting, when `send` would throw. On a line that has opened and
    // closed again, `open` still wins; the socket then drops the text, and the race below rejects.
    await Promise.race([open, closed])
    socket.send(JSON.stringify({ channel: 'im', data: { id, what, given } }))
    return Promise.race([answered, closed]).finally(() => questions.delete(id))
  }

  // Closing (2) and closed (3) lie above `OPEN` (1). A connecting socket (0) counts as usable,
  // since `ask` waits for it.
  return { ask, close: () => socket.close(), isClosed: () => socket.readyState > WebSocket.OPEN }
}

/** Chat over the web socket of the studio's own server. */
export function createImClient(): ImClient {
  const listeners = new Map<ImEvent, Set<ImListener>>()
  let line: (ReturnType<typeof openLine> & { userID: string }) | undefined

  function tell(event: ImEvent, data?: unknown) {
    // Comes before the listeners, so that a `login` made by one of them keeps its new line.
    if (event === 'KICKED_OUT') hangUp()
    listeners.get(event)?.forEach((fn) => fn({ data }))
  }

  function hangUp() {
    line?.close()
    line = undefined
  }

  function needLine() {
    return line ?? Promise.reject(new ServiceError('signed-out', '聊天服务未登录'))
  }

  return {
    registerPlugin() {
      // This server takes files without help.
    },
    on: (event, fn) => void listeners.set(event, (listeners.get(event) ?? new Set()).add(fn)),
    off: (event, fn) => void listeners.get(event)?.delete(fn),
    async login({ userID, userSig }) {
      if (!line || line.userID !== userID || line.isClosed()) {
        hangUp()
        line = { userID, ...openLine(userSig, tell) }
      }
      const answer = await line.ask('login', { userID })
      tell('SDK_READY')
      return answer
    },
    async logout() {
      await needLine()
      hangUp()
      return { code: 0, data: null }
    },
    updateMyProfile: async (profile) => (await needLine()).ask('profile', profile),
    getConversationProfile: async (conversationID) =>
      (await needLine()).ask<{ conversation: Conversation }>('conversation', { conversationID }),
    joinGroup: async (which) => (await needLine()).ask('join', which),
    updateGroupProfile: async (change) => (await needLine()).ask<{ group: GroupProfile }>('group', change),
    setMessageRead: async (which) => (await needLine()).ask('read', which),
    createCustomMessage: (message) => ({ ...message, ID: newId(), type: 'TIMCustomElem' }),
    sendMessage: async (message) => (await needLine()).ask<{ message: ChatMessage }>('send', message),
  }
}
