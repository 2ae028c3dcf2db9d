import { randomUUID } from 'node:crypto'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { serverTime } from '../formats.ts'

/** No text message leaves this server: the code is always this one, and told beside the stage. */
export const demoCode = '123456'

export interface Phone {
  area_code: string
  mobile: string
}

/** The app sends a number as it was typed: with blanks, dashes or the country before it. */
export const digitsOf = (mobile: string) => mobile.replace(/^\+\d{1,3}[\s.-]/, '').replace(/\D/g, '')

const perMinute = 5
const lifetime = 10 * 60_000

/** Codes by text message. Each is good for one phone, one scene and one use. */
export function smsCodes({ now }: Studio) {
  let sent: { token: string; scene: string; phone: Phone; at: number }[] = []

  return {
    send(scene: string, { area_code, mobile }: Phone) {
      const phone = { area_code, mobile: digitsOf(mobile) }
      const recent = sent.filter(
        ({ phone: { mobile }, at }) => mobile === phone.mobile && at > now() - 60_000,
      )
      const oldest = recent.at(-perMinute)
      if (oldest) {
        refuse(422, 'SMS_LIMIT', '短信发送受限，请稍后再试', { limit_at: serverTime(oldest.at + 60_000) })
      }
      const token = randomUUID()
      sent.push({ token, scene, phone, at: now() })
      return { sms_token: token }
    },
    /** Spends the code and tells which phone it proves: never one that the caller only names. */
    check(scene: string, given: { sms_token?: string; sms_code?: string }, mobile?: string): Phone {
      const code = sent.find(
        ({ token, scene: its, at }) => token === given.sms_token && its === scene && at > now() - lifetime,
      )
      if (
        !code ||
        given.sms_code !== demoCode ||
        digitsOf(mobile ?? code.phone.mobile) !== code.phone.mobile
      ) {
        refuse(422, 'SMS_CODE_ERROR', '验证码错误，请重新输入')
      }
      sent = sent.filter((one) => one !== code)
      return code.phone
    },
  }
}
