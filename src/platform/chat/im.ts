import { ref } from 'vue'
import { appConfig } from '@/config/app'
import { service } from '../service'
import { createImClient } from './browser/im-client'
import type { ImClient } from './client'
import { $TIM } from './constants'
import type { CustomPayload } from './records'

export type * from './client'
export type * from './records'
export { $TIM }

export interface Im {
  create(options: { SDKAppID: number }): ImClient
  /** How a vendor's client sends files; the browser's own needs nothing. */
  uploadPlugin?: unknown
}

export const im = service<Im>({
  create: createImClient,
})

/** The app's one client, from start-up to the end. */
export let $TUIKit: ImClient & { sendRoomCustomMessage: typeof sendRoomCustomMessage }

/** False until chat is ready, and again after a kick-out. */
export const tim_sdk_ready = ref(false)

export function startIm() {
  const client = im.create({ SDKAppID: Number(appConfig.imSdkAppId) })
  $TUIKit = Object.assign(client, { sendRoomCustomMessage })
  if (im.uploadPlugin) {
    client.registerPlugin({ 'cos-wx-sdk': im.uploadPlugin, 'tim-upload-plugin': im.uploadPlugin })
  }
}

/** A command to everybody in a live class. Rejects when it may not have gone out. */
async function sendRoomCustomMessage(roomId: string | number, payload: CustomPayload) {
  const conversationType = $TIM.TYPES.CONV_GROUP
  const message = { to: String(roomId), conversationType, payload, needReadReceipt: true }
  await $TUIKit.sendMessage($TUIKit.createCustomMessage(message))
}
