import { reactive } from 'vue'
import { onShow, storage } from '@/shell'
import { phonePattern } from '@/utils/member'

/**
 * The phone number of a form, for `PhoneField`. The area code is the one that the member chose last, on
 * whichever form.
 */
export function useMobile(number = '') {
  const mobile = reactive({
    number,
    areaCode: '86',
    /** What keeps the number from being sent; empty when nothing does. */
    get problem() {
      if (!mobile.number) return '请输入手机号'
      return phonePattern.test(mobile.number) ? '' : '请输入正确的手机号码'
    },
  })
  onShow(() => (mobile.areaCode = storage.get<string>('area_code') || '86'))
  return mobile
}

export type Mobile = ReturnType<typeof useMobile>
