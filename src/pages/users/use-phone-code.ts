import { memberApi } from '@/api/MemberApi'
import type { Mobile } from '@/hooks/account/use-mobile'
import { useSmsCode } from '@/hooks/account/use-sms-code'

type Scene = Parameters<typeof memberApi.sendVercode>[0]['scene']

/** The code that proves a phone number while nobody is logged in. */
export const usePhoneCode = (scene: Scene, mobile: Mobile, countsFrom?: 'both') =>
  useSmsCode(() => memberApi.sendVercode({ scene, mobile: mobile.number, area_code: mobile.areaCode }), {
    check: () => mobile.problem,
    countsFrom,
  })
