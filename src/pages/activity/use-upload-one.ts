import { noteFailure } from '@/hooks/asking/failures'
import { useUpload } from '@/hooks/outside/use-upload'
import { withLoading } from '@/shell'
import { selectFile } from './files'

/** Lets the member pick one file, and uploads it. Nothing can be sent meanwhile; nothing comes back when it fails. */
export function useUploadOne() {
  const { upLoadFile } = useUpload()
  return async (type?: string | null) => {
    const [file] = await selectFile({ type })
    return file && withLoading('上传中...', () => upLoadFile(file, 'work')).catch(noteFailure)
  }
}
