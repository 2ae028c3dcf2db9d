/** What a chat shows of its messages, and where. */
import { $TIM, type ChatMessage } from '@/platform/chat/im'
import { caculateTimeago } from '@/utils/time-ago'
import { handleImageMessageShowContext, handleTipMessageShowContext } from './show-context'

const { MSG_CUSTOM, MSG_GRP_TIP, MSG_IMAGE } = $TIM.TYPES

/** So many seconds pass before the time is said again. */
const timeLineGap = 300

/** Custom messages and some tips are for the app: the commands of live classes, and their state. */
const isForApp = (message: ChatMessage) =>
  message.type === MSG_CUSTOM || (message.type === MSG_GRP_TIP && !handleTipMessageShowContext(message).text)

export const shownMessages = (list: ChatMessage[]) =>
  list.filter((message) => !message.isDeleted && !isForApp(message))

/** What stands above some of the messages, by their ids: how long ago they were written. */
export function timeLines(messages: ChatMessage[]) {
  const lines = new Map<string, string>()
  let oldMessageTime = messages[0]?.time ?? 0
  for (const { ID, time } of messages) {
    if (time - oldMessageTime <= timeLineGap) continue
    lines.set(ID, caculateTimeago(time * 1000))
    oldMessageTime = time
  }
  return lines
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
