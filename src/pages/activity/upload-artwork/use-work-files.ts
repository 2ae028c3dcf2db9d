import { reactive } from 'vue'
import { lacksLogin } from '@/hooks/asking/failures'
import { useUpload, type UploadedFile } from '@/hooks/outside/use-upload'
import type { LocalFile } from '@/platform/files'
import { toast } from '@/shell'
import { getFileType, selectFile } from '../files'

export interface FileRules {
  /** The kind of work. */
  type: string
  most: number
  megabytes: number | undefined
}

const labels: Record<string, string> = { image: '图片', video: '视频', audio: '音频' }

/** Why the `number`th of the chosen files can't be taken. */
export function fileRefusal(
  { name, size }: Pick<LocalFile, 'name' | 'size'>,
  number: number,
  { type, megabytes }: FileRules,
) {
  if (labels[type] && getFileType(name) !== type) return `请上传${labels[type]}类型的附件`
  if (megabytes && Number((size / 1024 / 1024).toFixed(2)) > megabytes)
    return `第${number}份文件不能超过${megabytes}MB`
}

/** The files of a work, in the order in which they were chosen. */
export function useWorkFiles(rules: () => FileRules) {
  const { upLoadFile } = useUpload()
  let uploads = Promise.resolve(true)

  const files = reactive({
    list: [] as UploadedFile[],
    isUploading: false,
    add,
    /** Waits for the uploads under way. False when one of them is lost, which the member should see first. */
    arrived: async () => !files.isUploading || uploads,
  })

  async function add() {
    if (files.isUploading) return
    const { type, most } = rules()
    const chosen = await selectFile({ type, count: most - files.list.length })
    const refusals = chosen.map((file, index) => fileRefusal(file, index + 1, rules()))
    const refusal = refusals.find(Boolean)
    if (refusal) toast(refusal)
    const taken = refusal ? chosen.slice(0, refusals.indexOf(refusal)) : chosen
    if (taken.length) await (uploads = upload(taken))
  }

  async function upload(taken: LocalFile[]) {
    files.isUploading = true
    const uploaded = await Promise.all(
      taken.map((file, index) =>
        upLoadFile(file, 'work').catch(
          (error) => void (lacksLogin(error) || toast(`第${index + 1}份文件上传失败`)),
        ),
      ),
    )
    files.list.push(...uploaded.filter((file) => !!file))
    files.isUploading = false
    return uploaded.every(Boolean)
  }

  return files
}
