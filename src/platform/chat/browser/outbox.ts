import type { NewMessage } from '../client'
import { $TIM } from '../constants'
import type { ChatMessage, Content, MessageType } from '../records'
import type { Session } from './session'
import { withUploadedFiles } from './uploads'

/** What one phone sends: in the order in which it was written, and kept until the server has it. */
export function createOutbox(session: Session, onChange: (message: ChatMessage) => void) {
  const idStart = `${session.profile.userID}-${Math.random().toString(36).slice(2)}-`
  let lastId = 0
  /** On their way, or failed. */
  const unsent = new Map<string, ChatMessage>()
  const progressListeners = new Map<string, (share: number) => void>()
  /** By conversation: settles when the latest message has left. */
  const turns = new Map<string, Promise<unknown>>()

  const newId = () => idStart + ++lastId

  function draft<Type extends MessageType>(
    { to, conversationType, onProgress }: NewMessage<unknown>,
    content: Content<Type>,
  ): ChatMessage<Type> {
    const { userID, nick, avatar } = session.profile
    const ID = newId()
    if (onProgress) progressListeners.set(ID, onProgress)
    return {
      ...content,
      ID,
      conversationID: conversationType + to,
      conversationType,
      from: userID,
      to,
      flow: 'out',
      status: 'unSend',
      time: Math.floor(Date.now() / 1000),
      nick,
      nameCard: '',
      avatar,
      isRevoked: false,
      isDeleted: false,
      isPeerRead: false,
    }
  }

  function mark(message: ChatMessage, status: 'unSend' | 'fail') {
    const marked = { ...message, status }
    unsent.set(message.ID, marked)
    if (status !== message.status) onChange(marked)
  }

  /** Files go up side by side, but no message overtakes the one before it. */
  async function sendInTurn(message: ChatMessage) {
    const uploaded = withUploadedFiles(message, session.userSig, progressListeners.get(message.ID))
    const left = Promise.allSettled([uploaded, turns.get(message.conversationID)]).then(async () => ({
      answer: session.ask('sendMessage', await uploaded),
    }))
    turns.set(message.conversationID, left)
    return (await left).answer
  }

  async function send(message: ChatMessage) {
    // A command of a live class waits for no upload, and is worth nothing later.
    if (message.type === $TIM.TYPES.MSG_CUSTOM) return session.ask('sendMessage', message)
    mark(message, 'unSend')
    try {
      const answer = await sendInTurn(message)
      confirm(answer.data.message)
      return answer
    } catch (error) {
      const left = unsent.get(message.ID)
      if (left) mark(left, 'fail')
      throw error
    }
  }

  /** The server has it. That may also turn out later, of a message that is marked as failed. */
  function confirm(message: ChatMessage) {
    if (!unsent.delete(message.ID)) return
    progressListeners.delete(message.ID)
    onChange(message)
  }

  return {
    newId,
    draft,
    send,
    confirm,
    isOwn: ({ ID }: ChatMessage) => ID.startsWith(idStart),
    unsentIn: (conversationID: string) =>
      [...unsent.values()].filter((message) => message.conversationID === conversationID),
  }
}
