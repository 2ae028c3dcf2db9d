import { computed, reactive, shallowRef } from 'vue'
import { listOf } from '@/api/answers'
import { coachApi } from '@/api/CoachApi'
import { orderStatus } from '@/api/records/workbench'
import type { Id } from '@/api/types'
import { needLogin } from '@/hooks/account/need-login'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { isOnTop, onShow, push, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { knownId, sameId } from '@/utils/ids'
import { chooseOrg, currentOrg } from '../current-org'
import { scanSignCode, tellInvalidCode } from '../sign-in'
import { menuOf } from './menu'

export const openPicker = () => push('/pages/coachmanage/login/index')

/** What the home knows of one organisation. Another starts from nothing, so the two are never mixed. */
function openDesk(orgId: Id) {
  const profile = useLatest(() => coachApi.getDetail(orgId))
  const statistics = useLatest((coach_id: Id) => coachApi.statistics({ coach_id }, orgId))
  const modes = useLatest(() => coachApi.modesetting(orgId))
  const pending = useLatest((coach_id: Id) =>
    coachApi.getOrderList({ page: 1, size: 1, coach_id, status: orderStatus.waiting }, orgId),
  )
  return { orgId, profile, statistics, modes, pending }
}

/** The home of the workbench, for the organisation that was chosen last. */
export function useWorkbench() {
  const page = usePage()
  const store = useAppStore()
  const [, once] = useBusy()
  const orgs = useLatest(async () => listOf(await coachApi.getOrg()))
  const desk = shallowRef<ReturnType<typeof openDesk>>()

  const coach = computed(() => desk.value?.profile.value)
  const org = computed(() => orgs.value?.find(({ id }) => sameId(id, desk.value?.orgId)))
  const menu = computed(() => {
    const { modes, pending } = desk.value ?? {}
    const pendingCount = pending?.failed ? 0 : (pending?.value?.total ?? 0)
    return menuOf({ org: org.value, coachId: coach.value?.id, setting: modes?.value?.setting, pendingCount })
  })

  const offerPicker = () => isOnTop(page) && isLoggedIn() && openPicker()

  let isDue = true
  /** Nothing loads without a login: after it everything is due. */
  function isLoggedIn() {
    isDue ||= !store.isLogin
    return needLogin({ once: true })
  }

  async function start() {
    isDue = false
    if (knownId(currentOrg())) return enter(currentOrg())
    const first = (await orgs.run())?.[0]
    if (!first) return offerPicker()
    if (!knownId(currentOrg())) chooseOrg(first.id)
    return enter(currentOrg())
  }

  async function enter(orgId: Id) {
    const { profile, modes, statistics, pending } = (desk.value = openDesk(orgId))
    void modes.run()
    const found = await profile.run()
    const isCurrent = () => profile === desk.value?.profile
    if (!isCurrent()) return
    if (profile.failed) return page.after(1000, () => isCurrent() && offerPicker())

    store.setCoachMobile(found?.mobile ?? '')
    if (!orgs.value?.length) void orgs.run()
    if (!found?.id) return
    void statistics.run(found.id)
    void pending.run(found.id)
  }

  onShow(() => {
    if (!isLoggedIn()) return
    if (isDue) return void start()
    if (!knownId(currentOrg())) return
    if (!sameId(currentOrg(), desk.value?.orgId)) return void enter(currentOrg())
    void desk.value?.modes.run()
    if (coach.value?.id) void desk.value?.pending.run(coach.value.id)
  })

  async function scan() {
    const code = await scanSignCode()
    if (!code) return
    if (!code.id) return tellInvalidCode()
    if (!code.member) return push('/pages/coachmanage/user/sign-in/index', { id: code.id })
    const { id } = await coachApi.qrcodeId(code.id, currentOrg())
    if (isOnTop(page)) await push('/pages/coachmanage/course/detail/index', { id, sign_in: true })
  }

  const named = knownId(page.query.org_id)
  if (named) chooseOrg(named)
  // When the page is opened anew, the coach may have picked another.
  delete page.query.org_id

  return reactive({
    coach,
    org,
    menu,
    statistics: computed(() => desk.value?.statistics.value),
    failed: computed(() => !store.isLogin || desk.value?.profile.failed || orgs.failed),
    retry: () => needLogin() && start(),
    scan: () => once(scan),
  })
}
