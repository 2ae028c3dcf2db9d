import { media } from '@/platform/pictures/media'

const extensions = {
  image: 'jpg jpeg pjpeg png gif bmp svg svgz tif tiff webp apng avif heic',
  audio: 'mp3 wav aac wma flac ogg m4a aiff ape amr opus mid ra ac3 pcm au dts mp2 sln mka alac',
  video: 'mp4 avi mov wmv flv mkv rmvb mpeg 3gp webm ts vob m4v asf mpg m2ts divx rm',
  file: 'doc docx xls xlsx ppt pptx zip rar pdf',
}
export type FileType = keyof typeof extensions

const extensionOf = (name: string) => /\.(\w+)$/.exec(name)?.[1]?.toLowerCase() ?? ''

/** The kind of a file, by the end of its name in any case. */
export function getFileType(name: string): FileType | 'unknown' {
  const types = Object.keys(extensions) as FileType[]
  return types.find((type) => extensions[type].split(' ').includes(extensionOf(name))) ?? 'unknown'
}

/** What the phone's viewer can show. */
export const isDocument = (name: string) => getFileType(name) === 'file' && !/\.(zip|rar)$/i.test(name)

/** The last part of a path or an address. */
export const fileNameOf = (address: string) => address.slice(address.lastIndexOf('/') + 1)

/** Pictures and videos come from the camera or the album, at full size; everything else from the phone's files. */
export const selectFile = ({ type = 'image', count = 1 }: { type?: string | null; count?: number } = {}) =>
  media.pick({ kind: type === 'image' || type === 'video' ? type : 'any', count, from: 'both' })
