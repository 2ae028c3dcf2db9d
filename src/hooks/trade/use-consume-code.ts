import { hallCourseApi } from '@/api/HallCourseApi'
import { useSmsCode } from '../account/use-sms-code'

type Payer = Parameters<typeof hallCourseApi.consumeVcode>[0]

/** The code that proves a payment by welfare card, for `SmsCodeDialog`. */
export const useConsumeCode = (payer: () => Payer, countsFrom: 'tap' | 'both' = 'both') =>
  useSmsCode(() => hallCourseApi.consumeVcode(payer()), { countsFrom, hasToken: false })
