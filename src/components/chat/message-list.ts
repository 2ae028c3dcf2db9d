/** What a chat shows of its messages, and where. */
import { $TIM, type ChatMessage } from '@/platform/chat/im'
import { handleImageMessageShowContext } from './show-context'

const { MSG_CUSTOM, MSG_IMAGE } = $TIM.TYPES

/** So many seconds pass before the time is said again. */
const timeLineGap = 300

/** Custom messages are for the app: the commands of live classes. */
export const shownMessages = (list: ChatMessage[]) =>
  list.filter(({ isDeleted, type }) => !isDeleted && type !== MSG_CUSTOM)

/** The ids of the messages that have their time above them. */
export function timeLines(messages: ChatMessage[]) {
  const ids = new Set<string>()
  let oldMessageTime = messages[0]?.time ?? 0
  for (const { ID, time } of messages) {
    if (time - oldMessageTime <= timeLineGap) continue
    ids.add(ID)
    oldMessageTime = time
  }
  return ids
}

const blockSize = 20

/** Cuts a chat into blocks that are drawn or left out as one. A message stays in the block that it first came to. */
export function createBlocks() {
  const keys = new Map<string, string>()
  return (list: ChatMessage[]) => {
    const blocks: { key: string; messages: ChatMessage[] }[] = []
    for (const message of list) {
      const last = blocks.at(-1)
      const key = keys.get(message.ID) ?? (last && last.messages.length < blockSize ? last.key : message.ID)
      keys.set(message.ID, key)
      if (key === last?.key) last.messages.push(message)
      else blocks.push({ key, messages: [message] })
    }
    return blocks
  }
}

/** All pictures of a chat in full size, and the place of the tapped one among them. */
export function picturesAround(tapped: ChatMessage, list: ChatMessage[]) {
  const pictures = list.flatMap((message) => {
    const url =
      message.type === MSG_IMAGE && !message.isRevoked && handleImageMessageShowContext(message).info[0]?.url
    return url ? { ID: message.ID, url } : []
  })
  return { urls: pictures.map(({ url }) => url), start: pictures.findIndex(({ ID }) => ID === tapped.ID) }
}

export type Operation = 'revoke' | 'delete' | 'resend'

export function operationsOn({ flow, status }: ChatMessage): Operation[] {
  if (status === 'success') return flow === 'out' ? ['revoke', 'delete'] : ['delete']
  return flow === 'out' && status === 'fail' ? ['resend'] : []
}

/** In px: a message nearer to the top than `headroom` has its menu below it, and `inset` is its room at the side. */
export interface MenuRule {
  headroom: number
  inset: number
}

export function menuPosition(
  box: { top: number; height: number },
  { flow }: ChatMessage,
  { headroom, inset }: MenuRule,
) {
  const top = box.top < headroom ? box.top + box.height + 10 : box.top - 70
  return { top: `${top}px`, [flow === 'out' ? 'right' : 'left']: `${inset}px` }
}
