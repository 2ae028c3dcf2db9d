/*
 * Holds the text and pictures of a feedback and sends them to the server. An empty text or a
 * missing login stops submit before anything goes out, and a refusal is told to the member.
 */
import { ref } from 'vue'
import { activityMemberApi } from '@/api/ActivityMemberApi'
import { needLogin } from '@/hooks/account/need-login'
import { tellRefusal } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import type { UploadedFile } from '@/hooks/outside/use-upload'
import { backOrHome, toast, usePage } from '@/shell'

/** A text and its pictures, sent once. After a refusal both are still there. */
export function useFeedbackForm() {
  const page = usePage()
  const content = ref('')
  const pictures = ref<UploadedFile[]>([])
  const [busy, once] = useBusy()

  async function send() {
    await activityMemberApi.addFeedback({
      content: content.value,
      images: pictures.value.map(({ path }) => path),
    })
    toast('提交成功')
    // The pause lets the message be read. It runs inside once, so the form stays busy and further
    // taps send nothing until the member is led away.
    await page.wait(1000)
    await backOrHome()
  }

  async function submit() {
    if (!content.value) return toast('请输入反馈内容')
    if (needLogin()) await once(send).catch(tellRefusal)
  }

  return { content, pictures, busy, submit }
}
