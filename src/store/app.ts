import { defineStore } from 'pinia'
import { appConfig } from '@/config/app'
import type { UserInfo } from './user-info'

/** What all pages share. Some fields only tell one page that something happened on another. */
export const useAppStore = defineStore('app', {
  state: () => ({
    baseUrl: appConfig.baseUrl,
    ossPath: appConfig.ossPath,
    isLogin: false,
    userInfo: {} as UserInfo,
    themeColor: '#00CCC3',
    /** Heights in px: the phone's bar, and a bar that a page draws itself with it. */
    statusBar: 0,
    customBar: 0,
    /** The studio that the member chose. */
    hallId: '' as string | number,
    /** The registration that the pages of an activity are about. */
    activityUserId: '' as string | number,
    activityOrderStatusMap: { 0: '待付款', 1: '已完成', 2: '已取消', 3: '已退款' } as Record<number, string>,
    coachMobile: '',
    /** A player was left: lists with practice figures load again. */
    playLeave: false,
    /** Rises with every member who is blocked, and with every login that fails. */
    shieldingNum: 0,
    loginErrorNum: 0,
  }),
  actions: {
    setUserInfo(user?: UserInfo | null) {
      this.userInfo = user ? withVipMarks(user) : {}
    },
    changeLoginStatus(isLogin: boolean) {
      if (!isLogin) this.userInfo = {}
      this.isLogin = isLogin
    },
    setStatusBar(height: number) {
      this.statusBar = height
    },
    setCustomBar(height: number) {
      this.customBar = height
    },
    setActivityUserId(id: string | number) {
      this.activityUserId = id
    },
    setHallId(id: string | number) {
      this.hallId = id
    },
    setCoachMobile(mobile = '') {
      this.coachMobile = mobile
    },
    setPlayLeave(left: boolean) {
      this.playLeave = left
    },
    shieldingChange() {
      this.shieldingNum++
    },
    changeLoginError() {
      this.loginErrorNum++
    },
  },
})

function withVipMarks(user: UserInfo): UserInfo {
  return {
    ...user,
    id: user.id || user.uid,
    ...(user.shortvideo_course && { isShortvideoVip: Boolean(user.shortvideo_course.status) }),
    ...(user.shortvideo_meditation_course && { isMeditationVip: true }),
  }
}
