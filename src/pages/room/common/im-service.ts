import type { RoomState } from '@/api/records/rooms'
import { $TIM, $TUIKit, type ChatMessage, type ImListener } from '@/platform/chat/im'
import { createLogger } from '@/utils/log'
import { createQueue } from '@/utils/queue'
import { mayGive, payloadOf, readCommand, type RoomCommand } from '../protocol/commands'
import { parseMemberCustomField, readGroupConfig } from '../protocol/group-config'
import { convertGroupMember } from '../protocol/users'
import type { Visit } from './use-visit'

const log = createLogger('IMService')

const membersPerPage = 100

interface RoomListeners {
  /** The role of whoever sent a command. */
  roleOf(userId: string): Promise<string | undefined>
  onCommand(command: RoomCommand): void
  /** The server has written a new state. */
  onState(state: RoomState): void
  /** What people have written or sent, once for each batch. */
  onChat(messages: ChatMessage[]): void
  onRevoked?(messages: ChatMessage[]): void
}

export type IMService = ReturnType<typeof createIMService>

/** The chat group of a room, which carries all that isn't picture or sound: roles, state, commands and talk. */
export function createIMService(visit: Visit) {
  const groupID = String(visit.roomId)
  const conversationID = $TIM.TYPES.CONV_GROUP + groupID
  let stopListening = () => {}

  const ofRoom = (messages: ChatMessage[]) => messages.filter((one) => one.conversationID === conversationID)

  /** Replaces the listeners of an earlier call. */
  function listen(listeners: RoomListeners) {
    let isListening = true
    // Finding out who sent a command may take a while, and what came after it must not overtake it.
    const inTurn = createQueue()
    const take = (step: () => unknown) => inTurn(() => isListening && step()).catch(log.warn)

    async function takeCommand({ from, payload }: ChatMessage<'TIMCustomElem'>) {
      const command = readCommand(payload.data)
      if (!command) return
      if (!mayGive(await listeners.roleOf(from), command)) log.warn(`${from} may not give ${command.command}`)
      else if (isListening) listeners.onCommand(command)
    }

    function takeTip({ payload }: ChatMessage<'TIMGroupTipElem'>) {
      const fields = payload.newGroupProfile?.groupCustomField
      if (parseMemberCustomField(fields).GroupConfig) listeners.onState(readGroupConfig(fields).roomState)
    }

    const onReceived: ImListener<'MESSAGE_RECEIVED'> = ({ data }) => {
      const chat: ChatMessage[] = []
      for (const message of ofRoom(data)) {
        if (message.type === $TIM.TYPES.MSG_CUSTOM) void take(() => takeCommand(message))
        else if (message.type === $TIM.TYPES.MSG_GRP_TIP) void take(() => takeTip(message))
        else chat.push(message)
      }
      if (chat.length) listeners.onChat(chat)
    }
    const onRevoked: ImListener<'MESSAGE_REVOKED'> = ({ data }) => listeners.onRevoked?.(ofRoom(data))

    stopListening()
    $TUIKit.on($TIM.EVENT.MESSAGE_RECEIVED, onReceived)
    $TUIKit.on($TIM.EVENT.MESSAGE_REVOKED, onRevoked)
    stopListening = () => {
      isListening = false
      $TUIKit.off($TIM.EVENT.MESSAGE_RECEIVED, onReceived)
      $TUIKit.off($TIM.EVENT.MESSAGE_REVOKED, onRevoked)
    }
  }

  async function getRoomUserList(offset = 0) {
    const { data } = await $TUIKit.getGroupMemberList({ groupID, count: membersPerPage, offset })
    return (data.memberList ?? []).map(convertGroupMember)
  }

  /** A manager who looks in on a large class stands at the end of its group, and their commands must count too. */
  async function roleBeyondList(userID: string, offset = membersPerPage): Promise<string | undefined> {
    const page = await getRoomUserList(offset)
    const found = page.find((one) => one.userID === userID)
    if (found || page.length < membersPerPage) return found?.userType
    return roleBeyondList(userID, offset + membersPerPage)
  }

  visit.onEnd(() => stopListening())

  return {
    conversationID,
    listen,
    /** False when the others may not have heard it. */
    async sendCustomMessage(command: RoomCommand) {
      try {
        await $TUIKit.sendRoomCustomMessage(visit.roomId, payloadOf(command))
        return true
      } catch (error) {
        log.warn(error)
        return false
      }
    },
    /** The first hundred: nobody beyond them is ever listed. */
    getRoomUserList: () => getRoomUserList(),
    roleBeyondList,
    getGroupProfile: async () => (await $TUIKit.getGroupProfile({ groupID })).data.group,
    getConversationProfile: async () =>
      (await $TUIKit.getConversationProfile(conversationID)).data.conversation,
    getMessageList: async () =>
      (await $TUIKit.getMessageList({ conversationID, count: 100 })).data.messageList,
    setMessageRead: () => void $TUIKit.setMessageRead({ conversationID }).catch(log.warn),
  }
}
