// @unocss-include
import { classModes, type ClassModeSetting } from '@/api/records/coaching'
import type { CoachOrg } from '@/api/records/workbench'
import type { Id } from '@/api/types'

export interface MenuEntry {
  title: string
  icon: string
  route: string
  query?: { coach_id: Id }
  badge?: number
  tip?: string
}

interface MenuFacts {
  org?: CoachOrg
  coachId?: Id
  setting?: ClassModeSetting | null
  pendingCount: number
}

/** Only the brand's own organisations sell private courses. */
const showPrivateMenu = (org?: CoachOrg) => !!org?.key?.toLowerCase().includes('lumora')

/** An address is missing that the coach's class modes need. */
function showIncompleteTip(setting?: ClassModeSetting | null) {
  // A setting of null or undefined becomes an empty object, so both checks fail and the row
  // carries no tip.
  const { class_mode, coach_address, store_address } = setting ?? {}
  // Teaching in a store needs both addresses, so it is tested before teaching at home, which needs
  // only the coach's own. An empty list counts as given, because `[]` is truthy: mode 3 with
  // `coach_address: {}` and `store_address: []` yields false.
  if (class_mode?.includes(classModes.inStore)) return !coach_address || !store_address
  return !!class_mode?.includes(classModes.atHome) && !coach_address
}

export function menuOf({ org, coachId = '', setting, pendingCount }: MenuFacts): MenuEntry[] {
  const query = { coach_id: coachId }
  const hasPrivate = showPrivateMenu(org)
  const tip = showIncompleteTip(setting) ? '待完善' : undefined
  const row = (title: string, icon: string, path: string, more?: Partial<MenuEntry>): MenuEntry => {
    return { title, icon, route: `/pages/coachmanage/${path}`, ...more }
  }
  // The rows that need `hasPrivate` turn into `false` without it and are filtered out, which
  // leaves three of the six in the same order.
  return [
    row('课表', 'i-ph-calendar-dots', 'course/list/index', { query }),
    row('私教预约订单', 'i-ph-clipboard-text', 'order/list/index', { query, badge: pendingCount }),
    hasPrivate && row('私教课程设置', 'i-ph-tag', 'private/courselist', { query }),
    row('工作时间管理', 'i-ph-clock', 'working-time/manage/index'),
    hasPrivate && row('授课设置', 'i-ph-map-pin-area', 'private/setting', { tip }),
    hasPrivate && row('课时费结算', 'i-ph-wallet', 'private/coursefee'),
  ].filter((shown) => shown !== false)
}
