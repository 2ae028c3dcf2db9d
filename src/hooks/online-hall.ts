import { hallCourseApi } from '@/api/HallCourseApi'
import { useAppStore } from '@/store'
import { knownId } from '@/utils/ids'

/** The studio of the online classes, which also stands in where a page was given none. The app remembers it. */
export async function onlineHall() {
  const store = useAppStore()
  if (!store.hallId) store.setHallId((await hallCourseApi.hallId({ type: 'online' })).id ?? '')
  return knownId(store.hallId)
}
