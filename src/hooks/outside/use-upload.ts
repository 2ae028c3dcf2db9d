import { localFiles, type LocalFile } from '@/platform/files'
import { toast } from '@/shell'
import { useAppStore } from '@/store'
import { memberRequest } from '@/ums'
import { leadsToLogin, noteFailure } from '../asking/failures'

export interface UploadedFile {
  /** What the server expects back. */
  path: string
  /** Where the file can be seen. */
  url: string
  name: string
}

/** Where the server files it. */
type Bucket = 'default' | 'moment' | 'admin' | 'crm' | 'work' | ''

export type UploadOrder = 'picked' | 'finished'

/** Uploads picked files, and tells the member of those that failed. */
export function useUpload() {
  async function upLoadFile(file: LocalFile, bucket: Bucket = 'default'): Promise<UploadedFile> {
    const address = `file/upload${bucket && `?bucket=${bucket}`}`
    try {
      const stored = await memberRequest.upload<Omit<UploadedFile, 'name'>[]>(address, {
        file: localFiles.open(file.path),
        name: 'files[]',
      })
      const { path, url } = stored[0]!
      return { path, url, name: url.split('/').at(-1)! }
    } catch (error) {
      if (!leadsToLogin(error)) toast('上传失败')
      throw error
    }
  }

  /** All at once. The answers stand in the order of picking or of finishing, without those that failed. */
  async function uploadAll(files: LocalFile[], bucket?: Bucket, order: UploadOrder = 'picked') {
    const stored: (UploadedFile | undefined)[] = []
    await Promise.allSettled(
      files.map(async (file, index) => {
        const uploaded = await upLoadFile(file, bucket)
        stored[order === 'picked' ? index : stored.length] = uploaded
      }),
    )
    return stored.filter((file) => !!file)
  }

  /** One after another: each is handed over as soon as it is stored, and one that fails is skipped. */
  async function uploadInTurn(files: LocalFile[], bucket: Bucket, onStored: (file: UploadedFile) => void) {
    for (const file of files) {
      const stored = await upLoadFile(file, bucket).catch(noteFailure)
      if (stored) onStored(stored)
      // Each of the rest would open the login anew.
      else if (!useAppStore().isLogin) return
    }
  }

  return { upLoadFile, uploadAll, uploadInTurn }
}
