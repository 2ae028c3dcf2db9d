/** The app shell: what pages, hooks and controls may use of it. */
export { formatAddress, parseAddress, type Address, type Query } from './navigation/address'
export { events } from './events'
export { useFullScreen } from './stage/use-full-screen'
export { handOver, launch, onAppHide, onAppLaunch, onAppShow, openFromOutside } from './life'
export {
  back,
  backOrHome,
  openAddress,
  pressBack,
  push,
  relaunch,
  reopen,
  replace,
  switchTab,
} from './navigation/navigation'
export { followMember, loginPages } from './navigation/follow-member'
export { isOnTop, pages } from './navigation/stack'
export { latePart } from './page/late-part'
export { useAhead } from './navigation/page-loading'
export { actionSheet, dialog, explain, hideLoading, showLoading, toast, withLoading } from './notices'
export {
  onBackPress,
  onHide,
  onPageScroll,
  onPullDownRefresh,
  onReachBottom,
  onReshow,
  onShareCard,
  onShow,
  usePage,
  type Page,
  type ShareCard,
  type Turn,
} from './page/page'
export { phone } from './phone'
export { useScrollTo } from './page/scroll'
export { rpx, stage } from './stage/stage'
export { storage } from './storage'
