import { reactive, ref } from 'vue'
import { listOf } from '@/api/answers'
import { hallCourseApi } from '@/api/HallCourseApi'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import type { Id } from '@/api/types'
import { useLatest } from '@/hooks/asking/use-latest'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { useLocation } from '@/hooks/outside/use-location'
import { push, storage, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { classModeOf, filterQuery, provinceIndex, type CoachFilter } from './coach-filter'

/** How long the offline list waits for the member's position, in ms. */
const locatingTime = 5000

/** The coaches that a member can book, online or in person, narrowed by a word and some filters. */
export function useCoachList() {
  const page = usePage()
  const { mode, type: isTest } = page.query
  storage.set('course_mode', mode ?? '')

  const directions = useLatest(() => privateCourseApi.classmode(1, '').then(listOf))
  void directions.run()

  const halls = reactive<Record<'online' | 'offline', Id>>({
    online: isTest ? '' : useAppStore().hallId,
    offline: '',
  })
  async function askHall(kind: 'online' | 'offline') {
    halls[kind] = (await hallCourseApi.hallId({ type: isTest ? `${kind}-test` : kind })).id ?? ''
  }
  // The offline list is asked for even without its hall.
  const offlineHallAsked = askHall('offline').catch(() => {})

  const typed = ref('')
  const filter = reactive<CoachFilter>({
    isOffline: false,
    keyword: '',
    gender: 0,
    classMode: 0,
    province: 0,
  })
  let locating: Promise<void> | undefined

  const coaches = usePagedList(async (number) => {
    if (!halls.online) await askHall('online')
    if (filter.isOffline) await Promise.all([offlineHallAsked, locating])
    const hall_id = filter.isOffline ? halls.offline : halls.online
    return privateCourseApi.getprivCoachList({ page: number, size: 10, ...filterQuery(filter), hall_id })
  })

  /** A position that comes late is dropped: the list would change under the member's finger. */
  async function locate() {
    const position = useLocation().selfLocation()
    const found = await Promise.race([position, page.wait(locatingTime)]).catch(() => {})
    if (!found) return
    filter.memberPoint = `${found.longitude},${found.latitude}`
    filter.province = provinceIndex(found.province_id)
  }

  function search(change: Partial<CoachFilter> = {}) {
    Object.assign(filter, change, { keyword: typed.value })
    return coaches.reload()
  }

  function showTab(isOffline: boolean) {
    if (isOffline === filter.isOffline) return
    if (isOffline && !filter.memberPoint) locating = locate()
    return search({ isOffline, gender: 0, classMode: 0 })
  }

  const openCoach = (coach_id: Id) =>
    push('/pages/privatecourse/cooperate/coachdetail', {
      coach_id,
      hall_id: halls.online,
      mode,
      class_mode: classModeOf(filter),
    })

  return { halls, directions, typed, filter, coaches, search, showTab, openCoach }
}
