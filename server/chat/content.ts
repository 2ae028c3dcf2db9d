import { $TIM } from '../../src/platform/chat/constants.ts'
import type { Content, CustomField, MessageType } from '../../src/platform/chat/records.ts'
import { deny } from './refusals.ts'

const { TYPES } = $TIM

/** Text from an app, up to so many characters. */
export const text = (value: unknown, longest = 12_000) =>
  typeof value === 'string' && value.length <= longest ? value : deny('badInput')

const amount = (value: unknown) => Math.max(0, Number(value) || 0)

/** A file of the object store is kept by its path, since each phone knows the server by another name. */
export const fileAddress = (value: unknown) =>
  text(value, 2000).replace(/^https?:\/\/[^/]+\/api\/oss\//, 'oss://')

function storedFile(value: unknown) {
  const address = fileAddress(value)
  return address.startsWith('oss://') ? address : deny('badInput')
}

/** What a member may send, field by field. Tips and notices come from the server alone. */
export function checkedContent({ type, payload }: Content): Content {
  switch (type) {
    case TYPES.MSG_TEXT:
      return { type, payload: { text: text(payload.text) || deny('badInput') } }
    case TYPES.MSG_FACE:
      return { type, payload: { index: amount(payload.index), data: text(payload.data, 100) } }
    case TYPES.MSG_IMAGE: {
      const imageInfoArray = payload.imageInfoArray.map(({ url, width, height }) => ({
        url: storedFile(url),
        width: amount(width),
        height: amount(height),
      }))
      return { type, payload: { imageInfoArray } }
    }
    case TYPES.MSG_VIDEO:
      return {
        type,
        payload: {
          videoUrl: storedFile(payload.videoUrl),
          thumbUrl: payload.thumbUrl ? storedFile(payload.thumbUrl) : '',
          thumbWidth: amount(payload.thumbWidth),
          thumbHeight: amount(payload.thumbHeight),
        },
      }
    case TYPES.MSG_AUDIO:
      return { type, payload: { url: storedFile(payload.url), second: amount(payload.second) } }
    case TYPES.MSG_CUSTOM: {
      const { data, description, extension } = payload
      return {
        type,
        payload: { data: text(data), description: text(description), extension: text(extension) },
      }
    }
    default:
      return deny('badInput')
  }
}

/** How the list of conversations names a message that is no text. */
export const summaries: Record<MessageType, string> = {
  [TYPES.MSG_TEXT]: '[文本]',
  [TYPES.MSG_FACE]: '[动画表情]',
  [TYPES.MSG_IMAGE]: '[图片]',
  [TYPES.MSG_VIDEO]: '[视频]',
  [TYPES.MSG_AUDIO]: '[语音]',
  [TYPES.MSG_CUSTOM]: '[自定义消息]',
  [TYPES.MSG_GRP_TIP]: '[群提示消息]',
  [TYPES.MSG_GRP_SYS_NOTICE]: '[群系统通知]',
}

export type Fields = Record<string, string>

export const fieldList = (fields: Fields): CustomField[] =>
  Object.entries(fields).map(([key, value]) => ({ key, value }))
