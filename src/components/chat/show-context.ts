/** From what a message carries to what its element draws. All of it comes from other people, and is only ever data. */
import { noticeKinds, tipKinds } from '@/platform/chat/codes'
import type { ChatMessage } from '@/platform/chat/im'
import { localFiles } from '@/platform/files'
import { webAddress } from '@/utils/web-address'
import { emojiPictures } from './emoji'

export type TextSegment = { name: 'text'; text: string } | { name: 'img'; src: string; text: string }

/** An address on the web, or a file of this phone that is still on its way up; else empty. */
export const openable = (url = '') => (webAddress(url) || localFiles.find(url) ? url : '')

export const senderName = ({ nameCard, nick, from }: ChatMessage) => nameCard || nick || from

/** Cuts a text at the names of emoji. */
export function handleTextMessageShowContext(whole: string): TextSegment[] {
  const pieces = whole.split(/(\[[^[\]]+\])/).filter(Boolean)
  return pieces.map((text) => {
    const src = emojiPictures.get(text)
    return src ? { name: 'img', src, text } : { name: 'text', text }
  })
}

export const handleImageMessageShowContext = ({ payload }: ChatMessage<'TIMImageElem'>) => ({
  info: payload.imageInfoArray.map((size) => ({ ...size, url: openable(size.url) })),
})

export const handleVideoMessageShowContext = ({ payload }: ChatMessage<'TIMVideoFileElem'>) => ({
  url: openable(payload.videoUrl),
  snapshotUrl: openable(payload.thumbUrl),
})

export const handleAudioMessageShowContext = ({ payload }: ChatMessage<'TIMSoundElem'>) => ({
  second: payload.second,
  url: openable(payload.url),
})

export const handleFaceMessageShowContext = ({ payload }: ChatMessage<'TIMFaceElem'>) => ({
  url: emojiPictures.get(payload.data) ?? '',
})

/** The text is empty for what only concerns the app, such as the state of a live class. */
export function handleTipMessageShowContext(message: ChatMessage<'TIMGroupTipElem'>) {
  const { operationType, memberList = [], newGroupProfile = {} } = message.payload
  const operator = senderName(message)
  const members = memberList.map(({ nick, userID }) => nick || userID).join('、')
  const { name, avatar, notification } = newGroupProfile
  const changes = [
    name && `将群名称改为“${name}”`,
    avatar && '更换了群头像',
    notification && '更新了群公告',
  ].filter(Boolean)
  const texts: Record<number, string> = {
    [tipKinds.joined]: `${members} 加入了群聊`,
    [tipKinds.left]: `${members} 退出了群聊`,
    [tipKinds.removed]: `${members} 被移出了群聊`,
    [tipKinds.profileChanged]: changes.length ? `${operator} ${changes.join('，')}` : '',
  }
  return { text: texts[operationType] ?? '' }
}

export function translateGroupSystemNotice(notice: ChatMessage<'TIMGroupSystemNoticeElem'>) {
  const { operationType, groupProfile } = notice.payload
  const operator = senderName(notice)
  const group = `“${groupProfile.name || groupProfile.groupID}”`
  const texts: Record<number, string> = {
    [noticeKinds.wantsToJoin]: `${operator} 申请加入群聊${group}`,
    [noticeKinds.removed]: `你已被 ${operator} 移出群聊${group}`,
    [noticeKinds.dismissed]: `群聊${group}已被 ${operator} 解散`,
    [noticeKinds.invited]: `${operator} 邀请你加入了群聊${group}`,
  }
  return texts[operationType] ?? `群聊${group}有一条新通知`
}

/** A box of the same shape whose longer side is so many px; a square where the shape isn't known. */
export function boxFor(longerSide: number, width = 0, height = 0) {
  const shape = width > 0 && height > 0 ? width / height : 1
  const px = (share: number) => `${Math.round(longerSide * Math.min(1, share))}px`
  return { width: px(shape), height: px(1 / shape) }
}
