import type { AppSource, OrderExtra } from '@/api/records/orders'
import { appConfig } from '@/config/app'
import { phone } from '@/shell'

/** What orders of cards and of VIP say of the app that sends them. */
export const orderOrigin = (isIos = phone.os === 'ios'): { from: AppSource; extra: OrderExtra } => ({
  from: isIos ? 3 : 4,
  extra: { app_id: appConfig.wxAppId },
})
