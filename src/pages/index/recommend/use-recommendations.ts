import { computed, reactive } from 'vue'
import { isList, listOf, type ListAnswer } from '@/api/answers'
import { activityApi } from '@/api/ActivityApi'
import { hallCourseApi } from '@/api/HallCourseApi'
import { homeApi } from '@/api/HomeApi'
import { newsApi } from '@/api/NewsApi'
import type { Activity } from '@/api/records/activities'
import type { Banner } from '@/api/types'
import { appConfig } from '@/config/app'
import { filterBanners } from '@/hooks/outside/content-links'
import { useLatest } from '@/hooks/asking/use-latest'
import { useAppStore } from '@/store'
import { deriveActivityStatus, oneDayEnd } from '@/utils/activity-status'
import { placeInCity } from '@/utils/activity-texts'
import { createLogger } from '@/utils/log'
import { formatTime } from '@/utils/time'
import { whenIdle } from '@/utils/wait'

const log = createLogger('Home')

/** The sections of the recommend tab. Each asks for itself, and keeps what it shows when the next answer fails. */
export function useRecommendations() {
  const store = useAppStore()

  const allBanners = useLatest(async () => {
    const { content } = await homeApi.getBannerList()
    return (content ?? []).filter(({ thumb_url }) => thumb_url).map(withWholePicture)
  })
  const classes = useLatest(async () => {
    if (!store.hallId) store.setHallId((await hallCourseApi.hallId({ type: 'online' })).id)
    return listOf(await homeApi.indexCourse(store.hallId))
  })
  const news = useLatest(async () => listOf(await newsApi.getNewsList({ tag: 'app_news', page: 1, size: 6 })))
  const products = useLatest(() => orNone('商品列表', homeApi.getproduct))
  const activities = useLatest(async () => {
    const found = await orNone('活动列表', () => activityApi.getActivityList({ size: 3, page: 1 }))
    return found.map(announced).filter(({ newStatus }) => newStatus === 11)
  })

  return reactive({
    allBanners,
    /** Some are meant for members of a promotion: they come and go with the login. */
    banners: computed(() => filterBanners(allBanners.value ?? [])),
    classes,
    news,
    products,
    activities,
    loadMallProducts: products.run,
    loadRecommendTab() {
      for (const section of [allBanners, products]) void section.run()
      // Below the first screen, which they let go ahead.
      void whenIdle().then(() => [classes, activities, news].map((section) => section.run()))
    },
  })
}

const withWholePicture = (banner: Banner): Banner =>
  banner.thumb_url.includes('://') ? banner : { ...banner, thumb_url: appConfig.ossPath + banner.thumb_url }

/** Two of the lists would rather show nothing than something out of date. */
async function orNone<Row>(name: string, ask: () => Promise<ListAnswer<Row>>) {
  try {
    const answer = await ask()
    if (!isList(answer)) log.warn(`${name}获取失败，返回数据异常:`, answer)
    return listOf(answer)
  } catch (error) {
    log.error(`获取${name}失败:`, error)
    return []
  }
}

/** An activity as home announces it. */
export function announced(activity: Activity) {
  const { participation_start_time } = activity
  return {
    ...activity,
    dateRange: formatTime(participation_start_time, 'MM.DD (ddd)'),
    newAddress: placeInCity(activity.address),
    newStatus: deriveActivityStatus(activity),
    oneDayEnd: oneDayEnd(activity),
  }
}
