// @unocss-include
/** The five tabs, in the order of their index. The icons are Phosphor's: plain, and filled when selected. */
export const tabs = [
  { route: 'pages/index/index', text: '首页', icon: 'i-ph-house-simple', selected: 'i-ph-house-simple-fill' },
  {
    route: 'pages/video/index/index',
    text: '录播课',
    icon: 'i-ph-play-circle',
    selected: 'i-ph-play-circle-fill',
  },
  {
    route: 'pages/yoga_thing/index',
    text: '生活',
    icon: 'i-ph-flower-lotus',
    selected: 'i-ph-flower-lotus-fill',
  },
  { route: 'pages/discipline/index', text: '自律', icon: 'i-ph-notebook', selected: 'i-ph-notebook-fill' },
  { route: 'pages/mine/index', text: '我的', icon: 'i-ph-user', selected: 'i-ph-user-fill' },
] as const

export const homeRoute = tabs[0].route
