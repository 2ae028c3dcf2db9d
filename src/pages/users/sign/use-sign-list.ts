import { reactive, ref, watch } from 'vue'
import { bookingApi, type ClassToSign } from '@/api/BookingApi'
import { mayPass } from '@/client/errors'
import { tellRefusal } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { dialog, push, replace, withLoading, type Query } from '@/shell'
import { useAppStore } from '@/store'
import { ums } from '@/ums'
import { parseSignCode } from '@/utils/codes'
import { knownId } from '@/utils/ids'

/** The classes that a studio's code signs in today. It comes as an id, or in a link that was scanned or shared. */
export function useSignList(query: Query) {
  const store = useAppStore()
  const codeId = knownId(query.id) ?? knownId(parseSignCode(query.q ?? '').id)
  /** No answer came, which asking again may mend; a code that was refused stays so. */
  const isLost = ref(false)
  const found = useLatest(async (id: string) => {
    isLost.value = false
    try {
      return await bookingApi.toSignList(id)
    } catch (error) {
      tellRefusal(error)
      isLost.value = mayPass(error)
      throw error
    }
  })

  async function load() {
    if (codeId) return found.run(codeId)

    await dialog({ title: '二维码错误', content: JSON.stringify(query), confirm: '我知道了', cancel: false })
  }

  // The code stays with the page, so that a login on the way loses nothing.
  watch(
    () => store.isLogin,
    (isLogin) => isLogin && load(),
    { immediate: true },
  )
  if (!ums.tokenService.exists()) void push('/pages/users/login/index')

  const [, once] = useBusy()
  const showResult = () => replace('/pages/users/sign_result/index')

  async function signIn(entry: ClassToSign) {
    const { hall_id, organization_id } = entry.course_detail
    if (!(await dialog({ title: '确认签到？' }))) return
    await withLoading('', () => bookingApi.memberSignIn(entry.id, hall_id, organization_id))
    await showResult()
  }

  /** Who was signed in unheard would be refused from now on: their class has left the list. */
  async function isStillDue(entry: ClassToSign) {
    const list = (await found.run(codeId!))?.list
    const now = list?.find(({ id }) => id === entry.id)
    return now || !list ? now?.can_sign : showResult()
  }

  return reactive({
    found,
    isLost,
    load,
    signIn: (entry: ClassToSign) =>
      once(
        () => signIn(entry),
        () => isStillDue(entry),
      ),
  })
}
