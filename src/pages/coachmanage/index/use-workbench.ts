/*
 * Builds the state of the coach's home: organisation, profile, figures and menu. `start` settles
 * the organisation first, because most loaders read `orgId` when they run, and then loads the
 * profile, whose id the statistics and the count of waiting orders need. After a logout or another
 * choice of organisation nothing is patched: the next show with a login opens the page anew.
 */
import { computed, reactive, ref, watch } from 'vue'
import { listOf } from '@/api/answers'
import { coachApi } from '@/api/CoachApi'
import { orderStatus } from '@/api/records/workbench'
import type { Id } from '@/api/types'
import { needLogin } from '@/hooks/account/need-login'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { isOnTop, onShow, push, reopen, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { knownId, sameId } from '@/utils/ids'
import { chooseOrg, currentOrg } from '../current-org'
import { scanSignCode, tellInvalidCode } from '../sign-in'
import { menuOf } from './menu'

export const openPicker = () => push('/pages/coachmanage/login/index')

/** The home of the workbench, for the organisation chosen last. After another choice, or a login, it opens anew. */
export function useWorkbench() {
  const page = usePage()
  const store = useAppStore()
  const [, once] = useBusy()

  const named = knownId(page.query.org_id)
  // An organisation in the page's query is stored before `orgId` reads the current one, so it wins
  // over the earlier choice.
  if (named) chooseOrg(named)
  // When the page is opened anew, the coach may have picked another.
  delete page.query.org_id
  const orgId = ref(currentOrg())

  const orgs = useLatest(async () => listOf(await coachApi.getOrg()))
  const profile = useLatest(() => coachApi.getDetail(orgId.value))
  const statistics = useLatest((coach_id: Id) => coachApi.statistics({ coach_id }, orgId.value))
  const modes = useLatest(() => coachApi.modesetting(orgId.value))
  // A page of one order is enough, since the menu reads only `total`.
  const pending = useLatest((coach_id: Id) =>
    coachApi.getOrderList({ page: 1, size: 1, coach_id, status: orderStatus.waiting }, orgId.value),
  )

  const org = computed(() => orgs.value?.find(({ id }) => sameId(id, orgId.value)))
  const menu = computed(() => {
    const pendingCount = pending.failed ? 0 : (pending.value?.total ?? 0)
    return menuOf({ org: org.value, coachId: profile.value?.id, setting: modes.value?.setting, pendingCount })
  })

  const offerPicker = () => isOnTop(page) && needLogin({ once: true }) && openPicker()

  async function start() {
    // The list is requested either way, but awaited only when no organisation is stored.
    const found = orgs.run()
    if (!orgId.value) {
      const first = (await found)?.[0]
      if (!first) return offerPicker()
      // The coach may have picked another meanwhile.
      if (!currentOrg()) chooseOrg(first.id)
      orgId.value = currentOrg()
    }
    void modes.run()
    const coach = await profile.run()
    // The second look at `failed`, a second later, keeps the picker closed if a retry has
    // succeeded meanwhile.
    if (profile.failed) return page.after(1000, () => profile.failed && offerPicker())

    store.setCoachMobile(coach?.mobile ?? '')
    if (!coach?.id) return
    void statistics.run(coach.id)
    void pending.run(coach.id)
  }

  let wasLoggedOut = !store.isLogin
  // Once true, the flag stays true through a later login, so the next show reopens the page
  // instead of going on with old data.
  watch(
    () => store.isLogin,
    (isLogin) => (wasLoggedOut ||= !isLogin),
  )
  if (!wasLoggedOut) void start()
  onShow(({ first }) => {
    if (!needLogin({ once: true })) return
    if (wasLoggedOut || knownId(currentOrg()) !== knownId(orgId.value)) return void reopen()
    // The first show needs no refresh, because `start` is already loading. Later ones ask again
    // only for the modes and the waiting orders.
    if (first) return
    if (orgId.value) void modes.run()
    if (profile.value?.id) void pending.run(profile.value.id)
  })

  async function scan() {
    const code = await scanSignCode()
    if (!code) return
    if (!code.id) return tellInvalidCode()
    if (!code.member) return push('/pages/coachmanage/user/sign-in/index', { id: code.id })
    const { id } = await coachApi.qrcodeId(code.id, currentOrg())
    // The coach may have left the page during the request.
    if (isOnTop(page)) await push('/pages/coachmanage/course/detail/index', { id, sign_in: true })
  }

  return reactive({
    coach: computed(() => profile.value),
    org,
    menu,
    statistics: computed(() => statistics.value),
    failed: computed(() => !store.isLogin || profile.failed || orgs.failed),
    retry: () => needLogin() && start(),
    scan: () => once(scan),
  })
}
