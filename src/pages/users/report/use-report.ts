import { ref } from 'vue'
import { momentApi } from '@/api/MomentApi'
import { needLogin } from '@/hooks/account/need-login'
import { useBusy } from '@/hooks/asking/use-busy'
import { backOrHome, toast, usePage } from '@/shell'

/** The server gets them letter for letter, the old form 虛 included. */
export const reportReasons = [
  '存在违反国家法律法规的内容',
  '存在色情、淫秽、低俗等不适等内容',
  '存在辱骂、中伤、诽谤他人等内容',
  '存在虛假、夸大等内容',
  '存在泄露他人隐私信息的内容',
  '存在涉未成年人不良信息的内容',
]

/** Reports a post for one reason, once. */
export function useReport() {
  const page = usePage()
  const reason = ref('')
  const [busy, once] = useBusy()

  async function send() {
    await momentApi.report({ id: Number(page.query.id), reason: reason.value })
    toast('举报成功', { ms: 1800 })
    await page.wait(1800)
    await backOrHome()
  }

  async function submit() {
    if (!reason.value) return toast('请选择违规类型')
    if (needLogin()) await once(send)
  }

  return { reason, busy, submit }
}
