/*
 * Gives the index page four short rankings of courses in one common shape. Each entry of
 * `rankings` asks its own list and, where the fields differ, renames them; `useRanking` keeps the
 * chosen index and the latest answer together with the ranking it came from. `loadRanking` reads
 * the index when it is called, so the index has to be set first, as `changeRanking` does. Nothing
 * is asked for before the page calls one of the two.
 */
import { reactive, ref } from 'vue'
import { homeApi } from '@/api/HomeApi'
import { needLogin } from '@/hooks/account/need-login'
import { useLatest } from '@/hooks/asking/use-latest'
import { push } from '@/shell'
import { useAppStore } from '@/store'

/** What the rankings show of any kind of course. */
export interface RankedCourse {
  id: number
  name: string
  preview_cover_url?: string
  difficulty?: string
  node_total?: number
  play_count_text?: string | number
  pay_type?: number
}

const topFive = { page: 1, size: 5 }
const mostPlayed: ['play_count_sum', 'desc'] = ['play_count_sum', 'desc']

interface Ranking {
  name: string
  detail: string
  /** Its courses say how often they were played. */
  hasHeat: boolean
  ask: () => Promise<{ data: RankedCourse[] }>
}

/**
 * The tuple type promises a first entry, which `useRanking` falls back on. The order counts as
 * well: `openRanked` knows the meditations by their place, 1.
 */
const rankings: [Ranking, ...Ranking[]] = [
  {
    name: '跟练课',
    detail: 'pages/stalking/detail/index',
    hasHeat: true,
    ask: () => homeApi.followHotList({ ...topFive, sort: 'play_count_sum' }),
  },
  {
    name: '冥想',
    detail: 'pages/meditate/audio',
    hasHeat: true,
    ask: () => homeApi.meditateHotList({ ...topFive, sort: mostPlayed }),
  },
  {
    name: '录播课',
    detail: 'pages/video/detail/index',
    hasHeat: true,
    async ask() {
      const { data } = await homeApi.videoHotList(topFive)
      return {
        data: data.map(({ id, title, cover, video_count }) => ({
          id,
          name: title,
          preview_cover_url: cover,
          play_count_text: video_count,
        })),
      }
    },
  },
  {
    name: '系统课程',
    detail: 'pages/shortvideo/detail/index',
    hasHeat: false,
    async ask() {
      const { data } = await homeApi.shortHotList({ ...topFive, sort: mostPlayed })
      // The cover comes after the spread, so it wins over a `preview_cover_url` that the course
      // may already carry.
      return { data: data.map((course) => ({ ...course, preview_cover_url: course.cover_url })) }
    },
  },
]

export const popularTabList = rankings.map(({ name }) => name)

/** The most played courses of each kind. */
export function useRanking() {
  const popularTabIndex = ref(0)
  // The courses stay with their ranking: until the next one answers, a tap still opens the right page.
  const shown = useLatest(async (index: number) => {
    const ranking = rankings[index] ?? rankings[0]
    const { data } = await ranking.ask()
    return { ranking, courses: data ?? [] }
  })
  const loadRanking = () => shown.run(popularTabIndex.value)

  function changeRanking(index: number) {
    // A tap on the current tab asks nothing, so trying a failed ranking again takes `loadRanking`.
    if (index === popularTabIndex.value) return
    popularTabIndex.value = index
    void loadRanking()
  }

  function openRanked({ id, pay_type }: RankedCourse) {
    const detail = shown.value?.ranking.detail
    if (!detail || !needLogin()) return
    // In the second ranking a course with pay type 1 leads a member without VIP to the VIP page,
    // while 0 or no pay type opens it. Elsewhere the pay type changes nothing.
    const isKept = detail === rankings[1]?.detail && pay_type && !useAppStore().userInfo.isMeditationVip
    return isKept ? push('/pages/users/vip/index') : push(detail, { id })
  }

  return reactive({ popularTabIndex, shown, loadRanking, changeRanking, openRanked })
}
