import { reactive } from 'vue'
import type { ApiError } from '@/client'
import { tellRefusal } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { useSmsCode } from '@/hooks/account/use-sms-code'
import { toast, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { memberRequest, ums } from '@/ums'

type Step = 'validate' | 'logout' | 'success' | 'cancel'

/** From the question to the account's end. */
export function useRemoval() {
  const page = usePage()
  const store = useAppStore()
  const [busy, once] = useBusy()
  const code = useSmsCode(() => memberRequest.post('ums/user/sms-code', { scene: 'destroy_user' }), {
    countsFrom: 'tap',
  })

  let isInDoubt = false

  /** After a lost answer the next try may find the session ended: with the account that it has removed. */
  const send = (proof: object) =>
    memberRequest.post('ums/user/destroy', proof).catch((error: ApiError) => {
      if (isInDoubt && !store.isLogin) return
      isInDoubt = error.isNetworkError || error.isServerError
      throw error
    })

  const remove = (proof: object) =>
    once(async () => {
      await send(proof)
      ums.authService.endSession()
      removal.step = 'success'
      if (!page.alive) toast('注销成功')
    }).catch((error: ApiError) => tellRefusal(error, error.hasMessage ? error.message : '注销失败'))

  const removal = reactive({
    step: (page.query.type === 'cancel' ? 'cancel' : 'validate') as Step,
    code,
    busy,
    /** Visitors have no phone number to prove. */
    confirm() {
      if (store.userInfo.is_visitor) return remove({})
      removal.step = 'logout'
    },
    submit: () => (code.problem ? toast(code.problem) : remove(code.proof)),
  })
  return removal
}
