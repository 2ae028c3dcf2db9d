// @unocss-include
import { appConfig } from '@/config/app'
import { needLogin } from '@/hooks/account/need-login'
import { openMiniProgram } from '@/hooks/outside/open-mini-program'
import { useCustomerService } from '@/hooks/outside/use-customer-service'
import { push } from '@/shell'
import type { UserInfo } from '@/store'
import { openWorkbench } from './workbench'

export interface Entry {
  title: string
  icon: string
  /** A page, or whatever else a tap does. */
  to: string | (() => unknown)
}

const settings = '/pages/users/user_setting/index'

/** All but the settings ask for a member. */
export function openEntry({ to }: Entry) {
  if (to !== settings && !needLogin()) return
  return typeof to === 'string' ? push(to) : to()
}

const { openCustomerServiceChat } = useCustomerService()
const openWeb = (url: string) => () => push('/pages/webview/index', { url })
export const openMall = (path = '/pages/index/index') => openMiniProgram(path, 'mall')

export const shortcuts: Entry[] = [
  { title: '上课预约', icon: 'i-ph-calendar-check-duotone', to: '/pages/order/list/index?index=1' },
  { title: '活动报名', icon: 'i-ph-flag-pennant-duotone', to: '/pages/users/user_activity/index' },
  { title: '我的收藏', icon: 'i-ph-star-duotone', to: '/pages/users/collect/index' },
  { title: '已购课程', icon: 'i-ph-monitor-play-duotone', to: '/pages/shortvideo/practice/index?type=order' },
]

type Row = [isShown: unknown, title: string, icon: string, to: Entry['to']]
const shownOf = (rows: Row[]) =>
  rows.flatMap(([isShown, title, icon, to]) => (isShown ? { title, icon, to } : []))

/** `publishRange` "internal": only test accounts may apply as coaches from outside. */
export function toolEntries(user: UserInfo, publishRange?: string): Entry[] {
  const mayApply = !user.coach?.status && (publishRange !== 'internal' || user.is_test_account)
  const { new_wale, mallOriginalId, customerServiceChatUrl } = appConfig
  return shownOf([
    [true, '充值中心', 'i-ph-wallet', '/pages/users/recharge/index'],
    [true, '购课程卡', 'i-ph-cardholder', '/pages/users/buyCard/index'],
    [true, '活动订单', 'i-ph-receipt', '/pages/users/order/activity_order/index'],
    [true, '我的证书', 'i-ph-certificate', '/pages/users/prizes/index'],
    [new_wale, '公益专区', 'i-ph-hand-heart', openWeb(new_wale)],
    [mallOriginalId, '商城', 'i-ph-storefront', () => openMall()],
    [mayApply, '教练入驻', 'i-ph-person-simple-tai-chi', '/pages/privatecourse/apply/introduce'],
    [customerServiceChatUrl, '联系客服', 'i-ph-headset', () => openCustomerServiceChat()],
    [true, '意见反馈', 'i-ph-note-pencil', '/pages/users/feedback/index'],
    [true, '设置', 'i-ph-gear-six', settings],
  ])
}

/** The member's roles that the user's own record doesn't tell. */
export interface Roles {
  /** The chosen studio is among those whose classes the member looks after. */
  showOnline: boolean
  /** Belongs to an organisation of partners. */
  showPartner: boolean
  /** Leads classes of the activities. */
  isOnLine: boolean
}

/** The entries of those who work for the studios, in groups: their roles, the partners' area, tests. */
export function workGroups(user: UserInfo, { showOnline, showPartner, isOnLine }: Roles): Entry[][] {
  const isManager = Boolean(user.is_video_manager && showOnline)
  const isPatrol = isManager || Boolean(user.patrolman?.status)
  // A coach who is no longer active keeps the classes only with another role.
  const isCoach = user.is_coach && (isPatrol || user.is_shareholder || user.coach?.status)
  const isPartner = user.partner_id && [1, -2].includes(user.partner_status ?? 0)

  const roles: Row[] = [
    [user.is_shareholder, '营业报表', 'i-ph-chart-bar', '/pages/business/statistical/index'],
    [isCoach, '教练课表', 'i-ph-calendar-dots', '/pages/order/coachCourse/index'],
    [isCoach, '教练工作台', 'i-ph-briefcase', openWorkbench],
    [isOnLine, '线上课程', 'i-ph-video-camera', '/pages/order/activityList/index'],
    [isPatrol, '课程巡视', 'i-ph-binoculars', `/pages/order/adminCourse/index?type=${isManager}`],
  ]
  const partners: Row[] = [
    [isPartner, '顾问中心', 'i-ph-user-circle-gear', '/pages/partner/index/index'],
    [showPartner && appConfig.partner_h5, '合作伙伴', 'i-ph-handshake', openWeb(appConfig.partner_h5)],
  ]
  const tests: Row[] = [[user.is_test_account, '测试专区', 'i-ph-flask', '/pages/users/test-select/index']]

  return [roles, partners, tests].map(shownOf).filter((group) => group.length)
}
