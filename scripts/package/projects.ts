import { mkdirSync, writeFileSync } from 'node:fs'
import { facts, type Orientation, type Settings } from './facts.ts'
import { renewText, renewValues } from './renew.ts'

/** Writes our facts into the Android project that Capacitor has made. */
export function fitAndroid(project: string, settings: Settings) {
  const { version, permissions, features, knownApps, knownActions } = facts.android
  const links = `
            <intent-filter>
                <action android:name="android.intent.action.VIEW" />
                <category android:name="android.intent.category.DEFAULT" />
                <category android:name="android.intent.category.BROWSABLE" />
                <data android:scheme="${facts.scheme}" />
            </intent-filter>
        `
  const needs = [
    ...permissions.map((name) => `<uses-permission android:name="android.permission.${name}" />`),
    ...features.map((name) => `<uses-feature android:name="android.hardware.${name}" />`),
    ...knownApps.map((name) => `<queries><package android:name="${name}" /></queries>`),
    ...knownActions.map((name) => `<queries><intent><action android:name="${name}" /></intent></queries>`),
  ]
  renewText(
    `${project}/app/src/main/AndroidManifest.xml`,
    ['</activity>', `${links}$&`],
    // The web view's storage holds the member's tokens. Since Android 12 the rules decide on a move to a new phone.
    [
      'android:allowBackup="true"',
      'android:allowBackup="false"\n        android:dataExtractionRules="@xml/no_backup"',
    ],
    ...needs.map((line): [string, string] => ['</manifest>', `    ${line}\n$&`]),
  )
  renewText(
    `${project}/app/build.gradle`,
    [/versionCode \d+/, `versionCode ${version.code}`],
    [/versionName ".*"/, `versionName "${version.name}"`],
    [/applicationId ".*"/, `applicationId "${settings.VITE_ANDROID_PACKAGE_NAME}"`],
  )
  fitAndroidLooks(`${project}/app/src/main/res`)
}

/** All that an app keeps, as the rules of a backup name it. */
const domains = ['root', 'file', 'database', 'sharedpref', 'external']

function noBackup() {
  const nothing = domains.map((domain) => `<exclude domain="${domain}" />`).join('')
  const rules = ['cloud-backup', 'device-transfer'].map((way) => `  <${way}>${nothing}</${way}>\n`)
  return `<data-extraction-rules>\n${rules.join('')}</data-extraction-rules>\n`
}

function fitAndroidLooks(resources: string) {
  writeFileSync(`${resources}/xml/no_backup.xml`, noBackup())
  renewText(
    `${resources}/values/strings.xml`,
    [/(?<="app_name">).*(?=<)/, facts.name],
    [/(?<="title_activity_main">).*(?=<)/, facts.name],
  )
  renewText(
    `${resources}/values/styles.xml`,
    // Android 15 would lay the app below the system's buttons, of which its web view knows nothing.
    [
      /<style name="AppTheme.*>/g,
      '$&\n        <item name="android:windowOptOutEdgeToEdgeEnforcement">true</item>',
    ],
    [
      /<style name="AppTheme.NoActionBarLaunch".*>/,
      '$&\n        <item name="android:windowIsTranslucent">@bool/translucent_splash</item>',
    ],
    // The app has no dark mode.
    ['AppCompat.DayNight', 'AppCompat.Light'],
  )
  // Android 8.0 ends a translucent app that locks its orientation, as ours does.
  const { translucentSplash } = facts.android
  const byVersion = { values: translucentSplash, 'values-v26': false, 'values-v27': translucentSplash }
  for (const [folder, isOn] of Object.entries(byVersion)) {
    mkdirSync(`${resources}/${folder}`, { recursive: true })
    const flag = `<resources><bool name="translucent_splash">${isOn}</bool></resources>\n`
    writeFileSync(`${resources}/${folder}/splash.xml`, flag)
  }
}

const iosOrientations: Record<Orientation, string> = {
  'portrait-primary': 'UIInterfaceOrientationPortrait',
  'portrait-secondary': 'UIInterfaceOrientationPortraitUpsideDown',
  'landscape-primary': 'UIInterfaceOrientationLandscapeRight',
  'landscape-secondary': 'UIInterfaceOrientationLandscapeLeft',
}

/** The same for iPhone and iPad. */
export function fitIos(project: string, settings: Settings) {
  const { version, oldestSystem, permissionTexts, backgroundModes, knownSchemes, entitlements } = facts.ios
  const orientations = facts.orientations.map((name) => iosOrientations[name])
  const schemes = [facts.scheme, settings.VITE_WX_APP_ID].filter(Boolean)
  renewValues(`${project}/App/App/Info.plist`, {
    ...permissionTexts,
    CFBundleDevelopmentRegion: 'zh_CN',
    CFBundleDisplayName: facts.name,
    CFBundleURLTypes: [{ CFBundleURLSchemes: schemes }],
    LSApplicationQueriesSchemes: knownSchemes,
    UIBackgroundModes: backgroundModes,
    UIUserInterfaceStyle: 'Light',
    // An iPad that shares its screen lets no app lock its orientation.
    UIRequiresFullScreen: true,
    UISupportedInterfaceOrientations: orientations,
    'UISupportedInterfaceOrientations~ipad': orientations,
  })
  const host = settings.PACKAGE_LINK_HOST
  renewValues(`${project}/App/App/App.entitlements`, {
    ...entitlements,
    'com.apple.developer.associated-domains': host ? [`applinks:${host}`] : undefined,
  })
  renewText(`${project}/App/Podfile`, [/platform :ios, '.*'/, `platform :ios, '${oldestSystem}'`])
  renewText(
    `${project}/App/App.xcodeproj/project.pbxproj`,
    [/IPHONEOS_DEPLOYMENT_TARGET = .*;/g, `IPHONEOS_DEPLOYMENT_TARGET = ${oldestSystem};`],
    [/MARKETING_VERSION = .*;/g, `MARKETING_VERSION = ${version.name};`],
    [/CURRENT_PROJECT_VERSION = .*;/g, `CURRENT_PROJECT_VERSION = ${version.code};`],
    [/\t+CODE_SIGN_STYLE/g, '\t\t\t\tCODE_SIGN_ENTITLEMENTS = App/App.entitlements;\n$&'],
    // The app's own, not that of an extension beside it.
    [
      /(?<=INFOPLIST_FILE = App\/Info.plist;[^}]*)PRODUCT_BUNDLE_IDENTIFIER = .*;/g,
      `PRODUCT_BUNDLE_IDENTIFIER = "${settings.VITE_IOS_PACKAGE_NAME}";`,
    ],
  )
}
