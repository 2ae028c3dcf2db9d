import { dependencies } from '../../package.json'
import { release } from '../../src/config/release.ts'

export type Orientation = `${'portrait' | 'landscape'}-${'primary' | 'secondary'}`

const versionOf = (name: string, code: string) => ({
  name,
  code,
  /** Follows the user agent of the app's web views. */
  mark: `lumora/${name}.${code}-${release.wgtVersionCode}`,
})

/** What the phones are told about the app before any of its code runs. Ids and keys are settings: see `.env`. */
export const facts = {
  name: 'Lumora',
  scheme: release.scheme,
  background: '#FFFFFF',
  /** All are allowed; the app locks itself upright, and pages that lie on their side turn their content. */
  orientations: [
    'portrait-primary',
    'portrait-secondary',
    'landscape-primary',
    'landscape-secondary',
  ] satisfies Orientation[],
  /** Capacitor names a style after the ground that it suits: on a light one the text is dark. */
  statusBar: { overlaysWebView: true, style: 'LIGHT', backgroundColor: '#FFFFFF' },
  /** The app closes it itself, as soon as it is launched. */
  splash: { launchAutoHide: false, showSpinner: false, launchFadeOutDuration: 0 },

  android: {
    version: versionOf(release.androidVersionName, release.androidVersionCode),
    oldestWebView: 102,
    /** What lies below shows through wherever the splash draws nothing. */
    translucentSplash: true,
    permissions: [
      'CHANGE_NETWORK_STATE',
      'MOUNT_UNMOUNT_FILESYSTEMS',
      'READ_CONTACTS',
      'VIBRATE',
      'READ_LOGS',
      'ACCESS_WIFI_STATE',
      'WRITE_CONTACTS',
      'ACCESS_NETWORK_STATE',
      'CAMERA',
      'RECORD_AUDIO',
      'GET_ACCOUNTS',
      'MODIFY_AUDIO_SETTINGS',
      'READ_PHONE_STATE',
      'CHANGE_WIFI_STATE',
      'WAKE_LOCK',
      'CALL_PHONE',
      'FLASHLIGHT',
      'ACCESS_COARSE_LOCATION',
      'ACCESS_FINE_LOCATION',
      'WRITE_SETTINGS',
      'WRITE_EXTERNAL_STORAGE',
      'ACCESS_LOCATION_EXTRA_COMMANDS',
    ],
    features: ['camera', 'camera.autofocus'],
    /** Other apps whose presence may be asked for. */
    knownApps: ['com.tencent.mm'],
    /** What the app has others do. The camera's plug-in names its own. */
    knownActions: ['android.media.action.VIDEO_CAPTURE'],
    /** Finds the place by Google's services, which many phones lack. The web view needs none. */
    withoutPlugins: ['@capacitor/geolocation'],
    statisticsChannel: 'default',
  },

  ios: {
    version: versionOf(release.iosVersionName, release.iosVersionCode),
    oldestSystem: '15.5',
    /** An iPhone makes room for its keyboard by itself. */
    withoutPlugins: ['@capacitor/keyboard'],
    backgroundModes: ['audio'],
    knownSchemes: ['weixin'],
    statisticsChannel: 'App Store',
    /** What the system says when it asks the member. */
    permissionTexts: {
      NSBluetoothAlwaysUsageDescription: 'Lumora需要您的同意,才能蓝牙',
      NSCameraUsageDescription: 'Lumora需要您的同意才能访问相机,用于发布动态、修改头像等。',
      NSContactsUsageDescription: 'Lumora需要您的同意,才能访问联系人',
      NSMicrophoneUsageDescription: 'Lumora需要您的同意才能使用您的麦克风,用于发送语音消息等功能',
      NSPhotoLibraryUsageDescription: 'Lumora需要您的同意才能访问相册,用于发布动态、修改头像等。',
      NSPhotoLibraryAddUsageDescription: 'Lumora需要您的同意才能访问相册,用于保存图片等。',
      NSUserTrackingUsageDescription:
        '您的设备标识符信息将用于保障您的账号及交易安全，并推荐个性化的商品和服务',
      NSLocalNetworkUsageDescription: '发现网络中的设备以供投屏使用',
      // Without a text iOS never asks, and the app never learns where it is.
      NSLocationWhenInUseUsageDescription: 'Lumora需要您的同意才能获取位置,用于查找附近的门店和教练。',
      // Never shown, but Apple wants it beside the plug-in.
      NSLocationAlwaysAndWhenInUseUsageDescription:
        'Lumora需要您的同意才能获取位置,用于查找附近的门店和教练。',
    },
    entitlements: {
      'com.apple.developer.applesignin': ['Default'],
      'com.apple.developer.networking.wifi-info': true,
    },
  },

  /** For the push service's plug-in: the makers whose own channels reach an app that is closed. */
  push: { version: '2', offlineChannels: ['huawei', 'oppo', 'vivo', 'xiaomi'] },
}

export type Settings = Record<string, string | undefined>

const pluginsOf = ({ withoutPlugins }: { withoutPlugins: string[] }) =>
  Object.keys(dependencies).filter((name) => !withoutPlugins.includes(name))

/** Capacitor's own configuration. Plug-ins of vendors find their ids and keys in it, too. */
export function capacitorConfig(settings: Settings) {
  const { android, ios } = facts
  const host = settings.PACKAGE_LINK_HOST
  return {
    appId: settings.VITE_ANDROID_PACKAGE_NAME,
    appName: facts.name,
    webDir: 'www',
    backgroundColor: facts.background,
    android: { appendUserAgent: android.version.mark, includePlugins: pluginsOf(android) },
    ios: {
      appendUserAgent: ios.version.mark,
      contentInset: 'never',
      includePlugins: pluginsOf(ios),
    },
    plugins: {
      // Requests leave through the system: the studio's server need not allow a web view's origin.
      CapacitorHttp: { enabled: true },
      // Below a status bar that lies over the app, Android makes no room for the keyboard.
      Keyboard: { resizeOnFullScreen: true },
      SplashScreen: facts.splash,
      StatusBar: facts.statusBar,
      Push: facts.push,
      Wechat: { appId: settings.VITE_WX_APP_ID, universalLink: host && `https://${host}/app/` },
      Maps: {
        android: settings.PACKAGE_MAP_KEY_ANDROID,
        ios: settings.PACKAGE_MAP_KEY_IOS,
        coordinates: 'gcj02',
      },
      Statistics: {
        android: { key: settings.PACKAGE_STATISTICS_KEY_ANDROID, channel: android.statisticsChannel },
        ios: { key: settings.PACKAGE_STATISTICS_KEY_IOS, channel: ios.statisticsChannel },
      },
    },
  }
}
