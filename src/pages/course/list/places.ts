import type { CoursePlan } from '@/api/records/classes'
import type { UserInfo } from '@/store'
import { sameId } from '@/utils/ids'

/** What a member is at one studio, as far as it opens places of a class or shows how many are taken. */
export interface Standing {
  isManager: boolean
  isShareholder: boolean
  isNew: boolean
  /** May pay with a welfare card. */
  hasWelfare: boolean
}

export function standingAt(hallId: string | undefined, user: UserInfo): Standing {
  const isHere = (id: number) => sameId(id, hallId)
  return {
    isManager: Boolean(user.is_video_manager && user.video_manager_halls?.some(isHere)),
    isShareholder: Boolean(user.is_shareholder && user.halls?.some(({ id }) => isHere(id))),
    isNew: Boolean(user.new_member_hall?.some(isHere)),
    hasWelfare: Boolean(user.can || user.authorizable),
  }
}

/** What this member is told about the places of a class, besides whether one is free. */
export function placesOf(plan: CoursePlan, { isManager, isShareholder, isNew, hasWelfare }: Standing) {
  const lines: string[] = []
  if (isManager || isShareholder) lines.push(`${plan.has_order}/${plan.max_order}`)

  if (plan.welfare_amount) {
    if (isManager) lines.push(`公益已约：${plan.welfare_has_order || 0}/${plan.welfare_amount}`)
    else if (hasWelfare) lines.push(`公益可约：${plan.welfare_amount_left || 0}`)
  }
  if (plan.new_member_amount) {
    if (isManager) lines.push(`新人已约：${plan.new_member_has_order || 0}/${plan.new_member_amount}`)
    else if (isNew) lines.push(`新人可约：${plan.new_member_amount_left ?? 0}`)
  }
  return lines
}
