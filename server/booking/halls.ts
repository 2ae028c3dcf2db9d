/*
 * Answers questions about studios and their levels straight from fixed tables and keeps no state
 * of its own.
 */
import type { HallKind } from '../../src/api/HallCourseApi.ts'
import { hallModes } from '../../src/api/records/private-classes.ts'
import type { Studio } from '../core.ts'
import { hallOf, hallOfKind, halls as all, isOnline, levels } from './data/halls.ts'

/** The studios that members can choose, and the one that holds the online classes. */
export function halls({ get, post }: Studio) {
  post('hall/member/member/hall/newselect', () => all.filter(({ id }) => !isOnline(id)))

  get('hall/index/get-hall-info', ({ query }) => hallOf(hallOfKind[query.type as HallKind]))

  get('hall/index/detail', ({ query }) => {
    const hall = hallOf(query.id)
    // An unknown id gives undefined instead of a refusal. The mode is worked out from the id, not
    // stored with the studio.
    return hall && { ...hall, class_mode: isOnline(hall.id) ? hallModes.online : hallModes.studio }
  })

  get('hall/course/index/course-level/get-list', ({ query }) => levels[Number(query.hall_id)] ?? [])
}
