import { overlay } from '@/platform/layers/overlay'
import { permissions } from '@/platform/permissions'
import { dialog, phone } from '@/shell'

/** What the app uses a permission for, by the last part of its name. */
const permissionEnums: Record<string, { name: string; explain: string }> = {
  READ_EXTERNAL_STORAGE: { name: '存储', explain: '上传图片、上传视频等相关功能' },
  CAMERA: { name: '相机', explain: '发布动态、修改头像、扫二维码等相关功能' },
  READ_MEDIA_IMAGES: { name: '存储', explain: '发布动态、修改头像等相关功能' },
  RECORD_AUDIO: { name: '麦克风', explain: '录制音频，发送语言消息等相关功能' },
  CALL_PHONE: { name: '拨打电话', explain: '联系门店客服等相关功能' },
  WRITE_EXTERNAL_STORAGE: { name: '相册写入', explain: '保存图片到相册等相关功能' },
  NotificationManagerCompat: { name: '通知', explain: '向您推送订单状态、课程上课状态等通知' },
}

/**
 * On Android the app says what it needs a permission for while the system asks for it. When the system doesn't
 * ask, since the member refused for good, it shows the way to the settings.
 */
export function createPermissionListener() {
  let registration: { stop: () => void; hasCompleted: boolean } | undefined
  let view: ReturnType<typeof setTimeout> | undefined

  function drawView({ name, explain }: { name: string; explain: string }) {
    view ??= setTimeout(() => {
      const content = `将获取${name}权限，用于${explain}`
      overlay.show({ title: `${name}权限使用说明`, content, top: phone.statusBarHeight })
    }, 200)
  }

  function hideView() {
    clearTimeout(view)
    view = undefined
    overlay.hide()
  }

  function register() {
    let permission = ''
    let hasAsked = false
    const known = (name: string) => permissionEnums[name.split('.').at(-1)!]

    const stop = permissions.listen({
      request(names) {
        permission = names[0] ?? permission
      },
      confirm() {
        hasAsked = true
        const about = known(permission)
        if (about) drawView(about)
      },
      complete([completed]) {
        if (!completed) return
        own.hasCompleted = true
        hideView()
        // The next request may have begun already.
        const about = known(completed)
        if (about && !hasAsked && !permissions.isGranted(completed) && !isNeedless(completed)) {
          void offerSettings(about)
        }
      },
    })
    const own = { stop, hasCompleted: false }
    return own
  }

  /** Not while a request is still open: its end must be heard. */
  function stopListener() {
    if (!registration?.hasCompleted) return
    hideView()
    registration.stop()
    registration = undefined
  }

  return {
    startListener() {
      if (phone.os !== 'android') return
      stopListener()
      registration ??= register()
    },
    stopListener,
  }
}

/** Since Android 10 an app saves to the album without this one. */
const isNeedless = (permission: string) =>
  permission.endsWith('WRITE_EXTERNAL_STORAGE') && Number(/\d+/.exec(phone.osVersion)?.[0]) >= 10

async function offerSettings({ name, explain }: { name: string; explain: string }) {
  const content = `开启${name}权限后，才能${explain}`
  if (await dialog({ title: '温馨提示', content, confirm: '去设置' })) await permissions.openSettings()
}
