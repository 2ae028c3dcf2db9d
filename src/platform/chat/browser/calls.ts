/*
 * Carries out the chat client's calls over a session and its outbox, which are made together at
 * login and dropped together at logout or on KICKED_OUT. Plain calls go straight to the session,
 * while messages are drafted and sent by the outbox. News comes in through one function, which
 * either confirms the outbox's messages or passes the event to the listeners. While nobody is
 * logged in, everything but login fails as signed out.
 */
import type { ImClient, ImEvent } from '../client'
import { $TIM } from '../constants'
import { createOutbox } from './outbox'
import { openSession, type Session } from './session'
import { signedOut } from './signed-out'
import { plainCalls, type News, type PlainCall } from './wire'

const { MSG_TEXT, MSG_FACE, MSG_IMAGE, MSG_VIDEO, MSG_AUDIO, MSG_CUSTOM } = $TIM.TYPES

type Calls = Omit<ImClient, 'registerPlugin' | 'on' | 'off'>

/** The client's operations, for whoever is logged in at the moment. */
export function createCalls(tell: (event: ImEvent, data?: unknown) => void): Calls {
  let stay: { session: Session; outbox: ReturnType<typeof createOutbox> } | undefined
  /** A group that may have been made unheard: with the same ticket it isn't made twice. */
  let unheard: { wish: string; ticket: string } | undefined

  // The create calls aren't async, so they throw this error at once; the async ones reject with
  // it.
  function current() {
    if (!stay) throw signedOut()
    return stay
  }

  function begin(userID: string, userSig: string) {
    leave()
    const session = openSession(userID, userSig, hear)
    const outbox = createOutbox(session, (message) => {
      // An upload or send may settle after its session has ended, and the listeners may by then
      // belong to another login.
      if (!session.isOver()) tell('MESSAGE_MODIFIED', [message])
    })
    stay = { session, outbox }
  }

  function leave() {
    stay?.session.end()
    stay = undefined
  }

  function hear({ event, data }: News) {
    // A session can't be heard before it is stored here together with its outbox, nor after it has
    // been left.
    if (!stay) return
    const { session, outbox } = stay
    if (event === 'MESSAGE_SENT') {
      // The news also brings back what this client sent, which is how a message marked as failed
      // can still turn out to have arrived. What the same member sends from another client has
      // another id start and counts as received.
      if (data.every(outbox.isOwn)) data.forEach(outbox.confirm)
      else tell('MESSAGE_RECEIVED', data)
      return
    }
    // Left before the listeners are told, so that a listener who calls back in finds nobody logged
    // in.
    if (event === 'KICKED_OUT') leave()
    // New drafts take their nick and avatar from this profile.
    if (event === 'PROFILE_UPDATED') session.profile = data[0] ?? session.profile
    tell(event, data)
  }

  const passOn = (name: PlainCall) => async (given: never) => current().session.ask(name, given)
  const plain = Object.fromEntries(plainCalls.map((name) => [name, passOn(name)])) as Pick<
    ImClient,
    PlainCall
  >

  return {
    ...plain,

    async login({ userID, userSig }) {
      // The same member with a living session keeps it, and with it the messages that are still
      // unsent.
      if (stay?.session.profile.userID !== userID || stay.session.isOver()) begin(userID, userSig)
      const { session } = current()
      try {
        // Questions wait for the login, so the answer to any of them says that it has succeeded.
        const answer = await session.ask('ping', undefined)
        tell('SDK_READY')
        return answer
      } catch (error) {
        // A session that never got in is of no use to the next attempt. One that had got in
        // outlives a failed ping, such as one on a broken line.
        if (!session.hasLoggedIn()) session.end()
        throw error
      }
    },
    async logout() {
      current()
      leave()
      return { code: 0, data: null }
    },

    /** The newest page ends with what hasn't arrived, so that a failed message is still there after a return. */
    async getMessageList(which) {
      const { session, outbox } = current()
      const { data } = await session.ask('getMessageList', which)
      const unsent = which.nextReqMessageID ? [] : outbox.unsentIn(which.conversationID)
      return { code: 0, data: { ...data, messageList: [...data.messageList, ...unsent] } }
    },

    createTextMessage: (message) =>
      current().outbox.draft(message, { type: MSG_TEXT, payload: message.payload }),
    createFaceMessage: (message) =>
      current().outbox.draft(message, { type: MSG_FACE, payload: message.payload }),
    createCustomMessage: (message) =>
      current().outbox.draft(message, { type: MSG_CUSTOM, payload: message.payload }),
    createImageMessage(message) {
      const { path: url, width = 0, height = 0 } = message.payload.file
      // No smaller copy is made, so both entries are the same picture.
      const size = { url, width, height }
      return current().outbox.draft(message, { type: MSG_IMAGE, payload: { imageInfoArray: [size, size] } })
    },
    createVideoMessage(message) {
      const { path, width = 0, height = 0 } = message.payload.file
      const payload = { videoUrl: path, thumbUrl: '', thumbWidth: width, thumbHeight: height }
      return current().outbox.draft(message, { type: MSG_VIDEO, payload })
    },
    createAudioMessage(message) {
      const { path: url, duration = 0 } = message.payload.file
      // The length is rounded to a whole number: 2.4 becomes 2.
      return current().outbox.draft(message, {
        type: MSG_AUDIO,
        payload: { url, second: Math.round(duration) },
      })
    },
    sendMessage: async (message) => current().outbox.send(message),
    resendMessage: async (message) => current().outbox.send(message),

    async createGroup(group) {
      const { session, outbox } = current()
      const wish = JSON.stringify(group)
      // The ticket outlives a failed call, so the same wish uses it again. Wishes are compared as
      // JSON, so the same members in another order make a new one.
      if (unheard?.wish !== wish) unheard = { wish, ticket: outbox.newId() }
      const answer = await session.ask('createGroup', { ...group, ticket: unheard.ticket })
      // Reached only after an answer: from here on the same wish means another group.
      unheard = undefined
      return answer
    },
  }
}
