import { hallCourseApi } from '@/api/HallCourseApi'
import { useAppStore } from '@/store'
import { knownId } from '@/utils/ids'

/** The studio for a page that was given none: the one that the app remembers, else that of the online classes. */
export async function onlineHall() {
  const store = useAppStore()
  if (!store.hallId) store.setHallId((await hallCourseApi.hallId({ type: 'online' })).id ?? '')
  return knownId(store.hallId)
}
