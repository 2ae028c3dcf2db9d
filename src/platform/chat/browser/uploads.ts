import { appConfig } from '@/config/app'
import { request } from '@/shell/http'
import { localFiles } from '../../files'
import { ServiceError } from '../../service'
import { $TIM } from '../constants'
import type { ChatMessage } from '../records'

const { MSG_IMAGE, MSG_VIDEO, MSG_AUDIO } = $TIM.TYPES

/** Until a message is sent, its payload names the file on the phone. Empty for a message without one. */
function localFileOf({ type, payload }: ChatMessage) {
  if (type === MSG_IMAGE) return payload.imageInfoArray[0]?.url ?? ''
  if (type === MSG_VIDEO) return payload.videoUrl
  return type === MSG_AUDIO ? payload.url : ''
}

/** The message as others can open it: with addresses on the server in place of files on the phone. */
export async function withUploadedFiles(
  message: ChatMessage,
  userSig: string,
  onProgress?: (share: number) => void,
): Promise<ChatMessage> {
  const path = localFileOf(message)
  if (!path) return message
  const url = await upload(localFiles.open(path), userSig, onProgress)

  switch (message.type) {
    case MSG_IMAGE:
      return {
        ...message,
        payload: { imageInfoArray: message.payload.imageInfoArray.map((size) => ({ ...size, url })) },
      }
    case MSG_VIDEO: {
      const cover = await coverOf(path)
      const thumbUrl = cover ? await upload(cover, userSig) : ''
      return { ...message, payload: { ...message.payload, videoUrl: url, thumbUrl } }
    }
    case MSG_AUDIO:
      return { ...message, payload: { ...message.payload, url } }
    default:
      return message
  }
}

async function upload(file: File, userSig: string, onProgress?: (share: number) => void) {
  const form = new FormData()
  form.set('file', file)
  const answer = await request({
    url: `${appConfig.baseUrl}im/file`,
    method: 'POST',
    data: form,
    header: { Authorization: `Bearer ${userSig}` },
    onProgress: onProgress && ((percent) => onProgress(percent / 100)),
  }).catch(() => undefined)
  if (answer?.statusCode !== 200) throw new ServiceError('upload', '文件上传失败')
  return (answer.data as { data: { url: string } }).data.url
}

/** The longer side of a video's cover, in px. */
const coverSize = 480
/** How long a browser is given to find a picture in a video, in ms. */
const coverPatience = 3000

/** An early picture of a video; nothing where the browser can't play it. */
function coverOf(path: string) {
  const video = Object.assign(document.createElement('video'), { muted: true, preload: 'auto', src: path })
  return new Promise<File | null>((resolve) => {
    video.onloadedmetadata = () => (video.currentTime = 0.1)
    video.onseeked = () => {
      const scale = coverSize / Math.max(video.videoWidth, video.videoHeight, coverSize)
      const canvas = document.createElement('canvas')
      canvas.width = video.videoWidth * scale
      canvas.height = video.videoHeight * scale
      canvas.getContext('2d')?.drawImage(video, 0, 0, canvas.width, canvas.height)
      canvas.toBlob(
        (blob) => resolve(blob && new File([blob], 'cover.jpg', { type: blob.type })),
        'image/jpeg',
      )
    }
    video.onerror = () => resolve(null)
    setTimeout(resolve, coverPatience, null)
  }).finally(() => {
    video.removeAttribute('src')
    video.load()
  })
}
