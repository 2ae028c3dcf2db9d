import { hallCourseApi } from '@/api/HallCourseApi'
import { useSmsCode } from '../account/use-sms-code'

type Payer = Parameters<typeof hallCourseApi.consumeVcode>[0]

/**
 * The code that proves a payment by welfare card, for `SmsCodeDialog`. It counts as asked for from the tap on; after a
 * send that fails, an earlier one no longer does.
 */
export function useConsumeCode(payer: () => Payer, countsFrom: 'tap' | 'tap only' = 'tap') {
  async function send() {
    code.isAsked = true
    try {
      await hallCourseApi.consumeVcode(payer())
    } catch (error) {
      code.isAsked = false
      throw error
    }
  }
  const code = useSmsCode(send, { countsFrom, hasToken: false })
  return code
}
