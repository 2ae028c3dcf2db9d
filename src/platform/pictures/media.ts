import { webAddress } from '@/utils/web-address'
import { localFiles, type LocalFile } from '../files'
import { showLayer } from '../layers/layer'
import { loadImage } from './pictures'
import { service, ServiceError } from '../service'
import { createCanvas, toBlob } from './canvas'

export interface PickOptions {
  kind: 'image' | 'video' | 'any'
  count?: number
  from?: 'album' | 'camera' | 'both'
  /** Pictures are made smaller where that loses nothing on a phone's screen. */
  compressed?: boolean
  camera?: 'back' | 'front'
  /** Pictures are cut from their middle to this size; the quality goes up to 100. */
  crop?: { width: number; height: number; quality: number }
}

export interface Media {
  /** Empty when the member picked nothing. */
  pick(options: PickOptions): Promise<LocalFile[]>
  /** A new picture, for `pick`. Absent where the browser's own way to the camera does. */
  takePicture?(): Promise<File[]>
  /** Pictures one by one over the whole screen. */
  preview(urls: string[], start?: number): Promise<void>
  imageSize(url: string): Promise<{ width: number; height: number }>
  /** A picture or video: one of the app's own files, or an address. */
  saveToAlbum(file: LocalFile | string): Promise<void>
  openDocument(url: string): Promise<void>
}

/** The browser's album is its downloads. */
export const media = service<Media>({
  async pick(options) {
    const shoots = options.from === 'camera' && options.kind === 'image'
    const files: File[] = await ((shoots && media.takePicture?.()) || choose(options))
    return Promise.all(files.map(async (file) => take(await prepare(file, options))))
  },

  async preview(urls, start = 0) {
    await showLayer(() => import('./PicturePreview.vue'), { urls, start }, { isBlack: true })
  },

  async imageSize(url) {
    const { naturalWidth: width, naturalHeight: height } = await loadImage(url)
    return { width, height }
  },

  async saveToAlbum(file) {
    const { path, name } = await localFiles.bring(file)
    followLink({ href: path, download: name })
  },

  async openDocument(url) {
    if (!webAddress(url)) throw new ServiceError('bad-address', '无法打开此文件')
    followLink({ href: url, target: '_blank', rel: 'noopener noreferrer' })
  },
})

function followLink(link: Partial<HTMLAnchorElement>) {
  Object.assign(document.createElement('a'), link).click()
}

function choose({ kind, count = 1, from, camera = 'back' }: PickOptions): Promise<File[]> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = { image: 'image/*', video: 'video/*', any: '' }[kind]
  input.multiple = count > 1
  if (from === 'camera') input.capture = camera === 'back' ? 'environment' : 'user'
  return new Promise((resolve) => {
    input.onchange = () => resolve([...(input.files ?? [])].slice(0, count))
    input.oncancel = () => resolve([])
    input.click()
  })
}

/** The longer side of a compressed picture, in px. */
const enough = 1920

async function prepare(file: File, { compressed, crop }: PickOptions): Promise<File> {
  if (!/^image\/(?!gif|svg)/.test(file.type) || !(compressed || crop)) return file
  // What the browser can't read goes as it is: the server may.
  const picture = await createImageBitmap(file).catch(() => null)
  if (!picture) return file
  if (crop) return redraw(file, picture, crop, crop.quality / 100)
  const scale = Math.min(1, enough / Math.max(picture.width, picture.height))
  const smaller = await redraw(file, picture, {
    width: picture.width * scale,
    height: picture.height * scale,
  })
  return smaller.size < file.size ? smaller : file
}

/** The picture's middle, filling the given size. */
async function redraw(
  file: File,
  picture: ImageBitmap,
  { width, height }: { width: number; height: number },
  quality = 0.85,
) {
  const context = createCanvas(Math.round(width), Math.round(height))
  const scale = Math.max(width / picture.width, height / picture.height)
  context.fillStyle = '#fff'
  context.fillRect(0, 0, width, height)
  context.drawImage(
    picture,
    (width - picture.width * scale) / 2,
    (height - picture.height * scale) / 2,
    picture.width * scale,
    picture.height * scale,
  )
  const blob = await toBlob(context, 'image/jpeg', quality)
  return new File([blob], file.name.replace(/(\.\w+)?$/, '.jpg'), { type: 'image/jpeg' })
}

/** Files the picked one, with what can be measured of it. */
async function take(file: File): Promise<LocalFile> {
  const record = localFiles.add(file)
  const [kind = ''] = file.type.split('/')
  return Object.assign(record, await measures[kind]?.(record.path).catch(() => undefined))
}

const measures: Record<string, (path: string) => Promise<Partial<LocalFile>>> = {
  image: (path) => media.imageSize(path),
  video: playSize,
  audio: playSize,
}

function playSize(path: string): Promise<Partial<LocalFile>> {
  const video = document.createElement('video')
  video.preload = 'metadata'
  video.src = path
  return new Promise((resolve, reject) => {
    video.onloadedmetadata = () => {
      const { videoWidth: width, videoHeight: height, duration } = video
      // Infinite where the file doesn't say: what a browser has recorded, for one.
      resolve({ width, height, duration: Number.isFinite(duration) ? duration : undefined })
    }
    video.onerror = reject
  })
}
