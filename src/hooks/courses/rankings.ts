import { listOf } from '@/api/answers'
import { homeApi } from '@/api/HomeApi'
import type { PagedList, PageQuery } from '@/api/types'
import { push } from '@/shell'
import { useAppStore } from '@/store'
import { needLogin } from '../account/need-login'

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

export interface Ranking {
  name: string
  value: 'stalking' | 'meditate' | 'video' | 'shortvideo'
  /** The page of its courses. */
  url: string
  ask: (part: PageQuery) => Promise<PagedList<RankedCourse>>
}

const mostPlayed: ['play_count_sum', 'desc'] = ['play_count_sum', 'desc']

const reshaped = <Row>(page: PagedList<Row>, shape: (row: Row) => RankedCourse) => ({
  ...page,
  data: listOf(page).map(shape),
})

/** The most played courses of each kind: home shows the first few, a page of their own the rest. */
export const popularTabList: [Ranking, ...Ranking[]] = [
  {
    name: '跟练课',
    value: 'stalking',
    url: '/pages/stalking/detail/index',
    ask: (part) => homeApi.followHotList({ ...part, sort: 'play_count_sum' }),
  },
  {
    name: '冥想',
    value: 'meditate',
    url: '/pages/meditate/audio',
    ask: (part) => homeApi.meditateHotList({ ...part, sort: mostPlayed }),
  },
  {
    name: '录播课',
    value: 'video',
    url: '/pages/video/detail/index',
    ask: async (part) =>
      reshaped(await homeApi.videoHotList(part), (video) => ({
        ...video,
        name: video.title,
        preview_cover_url: video.cover,
        play_count_text: video.video_count,
      })),
  },
  {
    name: '系统课程',
    value: 'shortvideo',
    url: '/pages/shortvideo/detail/index',
    ask: async (part) =>
      reshaped(await homeApi.shortHotList({ ...part, sort: mostPlayed }), (course) => ({
        ...course,
        preview_cover_url: course.cover_url,
      })),
  },
]

export const rankingNames = popularTabList.map(({ name }) => name)

/** Only members go further, and to a paid audio only those with VIP. */
export function jumpDetail({ value, url }: Ranking, { id, pay_type }: RankedCourse) {
  if (!needLogin()) return
  const isKept = value === 'meditate' && pay_type && !useAppStore().userInfo.isMeditationVip
  return isKept ? push('/pages/users/vip/index') : push(url, { id })
}
