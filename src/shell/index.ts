/** The app shell: what pages, hooks and controls may use of it. */
export { formatAddress, parseAddress, type Address, type Query } from './address'
export { events } from './events'
export { useFullScreen } from './use-full-screen'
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
} from './navigation'
export { pages } from './stack'
export { latePart } from './late-part'
export { useAhead } from './page-loading'
export { actionSheet, dialog, hideLoading, showLoading, toast, withLoading } from './notices'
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
} from './page'
export { phone } from './phone'
export { useScrollTo } from './scroll'
export { rpx, stage, type Turn } from './stage'
export { storage } from './storage'
