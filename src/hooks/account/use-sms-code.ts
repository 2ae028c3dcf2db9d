import { reactive } from 'vue'
import type { ApiError } from '@/client/errors'
import { toast } from '@/shell'
import { wholeSeconds, type Moment } from '@/utils/time'
import { tellRefusal } from '../asking/failures'
import { useBusy } from '../asking/use-busy'
import { useCountdown } from '../asking/use-countdown'

interface Options {
  /** What is still wrong with the form: said instead of sending a code. */
  check?: () => string
  /** When the minute until the next code starts. `both`: at the tap, and once more with the answer. */
  countsFrom?: 'tap' | 'answer' | 'both'
  /** False where the code alone is the proof: it counts as asked for from the tap on, until a send fails. */
  hasToken?: boolean
}

/**
 * A code that comes by text message, for `CodeField`: asked for, counted down, typed in.
 *
 *     const code = useSmsCode(() => memberApi.sendCode({ scene: 'change_pwd' }))
 *     if (code.problem) return toast(code.problem)
 *     await memberApi.changePaw({ ...code.proof, … })
 */
export function useSmsCode(send: () => Promise<unknown>, options: Options = {}) {
  const { check, countsFrom = 'answer', hasToken = true } = options
  const resend = useCountdown(60)
  const [sending, once] = useBusy()

  const code = reactive({
    typed: '',
    /** Comes with the answer and goes back with the code. */
    token: undefined as string | undefined,
    isAsked: false,
    get label() {
      return resend.left ? `重新发送(${resend.left})` : '获取验证码'
    },
    get isCounting() {
      return resend.left > 0
    },
    get isBlocked() {
      return sending.value || resend.left > 0
    },
    /** What keeps the code from being sent; empty when nothing does. */
    get problem() {
      if (!code.isAsked) return '请先获取验证码'
      return code.typed ? '' : '请输入验证码'
    },
    get proof() {
      return { sms_code: code.typed, sms_token: code.token ?? '' }
    },
    async ask() {
      if (code.isBlocked) return
      const problem = check?.()
      if (problem) return toast(problem)
      await once(async () => {
        if (countsFrom !== 'answer') resend.start()
        code.isAsked ||= !hasToken
        try {
          const answer = (await send()) as { sms_token?: string } | null
          code.token = answer?.sms_token
          if (hasToken) code.isAsked = Boolean(code.token)
          if (countsFrom !== 'tap') resend.start()
        } catch (error) {
          resend.stop()
          code.isAsked &&= hasToken
          tellRefusal(error, waitFor(error as ApiError))
        }
      })
    },
    /** Another code can be asked for at once; the one that came still counts. */
    allowNext: () => resend.stop(),
    /** As if no code had been asked for. */
    reset() {
      resend.stop()
      Object.assign(code, { typed: '', token: undefined, isAsked: false })
    },
  })
  return code
}

export type SmsCode = ReturnType<typeof useSmsCode>

function waitFor({ code, limit_at }: ApiError) {
  const seconds = wholeSeconds(Date.now(), limit_at as Moment)
  return code === 'SMS_LIMIT' && !isNaN(seconds) ? `短信发送受限,请${seconds}秒后再试` : undefined
}
