import { download } from '@/shell/http'
import { ServiceError } from './service'

/** A picked, recorded, drawn or downloaded file. */
export interface LocalFile {
  /** Where pictures and players find it while the app runs. A page's address may carry it. */
  path: string
  name: string
  size: number
  type: string
  /** Of a picture or video, in px. */
  width?: number
  height?: number
  /** Of a video or sound, in seconds. */
  duration?: number
}

const known = new Map<string, { record: LocalFile; file: File }>()

/** Every file that the app holds. Only these can be uploaded, whatever a page's address says. */
export const localFiles = {
  add(file: File, facts: Partial<LocalFile> = {}): LocalFile {
    const { name, size, type } = file
    const record = { ...facts, path: URL.createObjectURL(file), name, size, type }
    known.set(record.path, { record, file })
    return record
  },
  find: (path: string): LocalFile | undefined => known.get(path)?.record,
  /** What goes into a form. */
  open(path: string): File {
    const entry = known.get(path)
    if (!entry) throw new ServiceError('no-file', '文件不存在')
    return entry.file
  },
  /** The file itself, or that of an address. */
  bring: async (file: LocalFile | string): Promise<LocalFile> =>
    typeof file === 'string' ? (localFiles.find(file) ?? localFiles.fetch(file)) : file,
  remove(path: string) {
    if (known.delete(path)) URL.revokeObjectURL(path)
  },
  /** Brings a file of the web here. Only what arrived whole counts. */
  async fetch(url: string, options?: Parameters<typeof download>[1]): Promise<LocalFile> {
    const { statusCode, blob } = await download(url, options)
    if (statusCode !== 200) throw new ServiceError(statusCode, '下载失败')
    return localFiles.add(new File([blob], nameOf(url, blob.type), { type: blob.type }))
  },
}

/** The file name in an address, with the extension of what arrived. */
function nameOf(url: string, type: string) {
  const name = new URL(url, location.href).pathname.split('/').at(-1) || 'file'
  const ending = /^(?:image|video|audio)\/(\w+)/.exec(type)?.[1]
  return ending ? name.replace(/(\.\w+)?$/, `.${ending}`) : name
}
