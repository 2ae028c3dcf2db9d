import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import plist from 'plist'
import { facts, type Orientation, type Settings } from './facts.ts'

/** A template that has changed must stop the packing, not leave a fact out. */
function edit(file: string, ...changes: [find: string | RegExp, put: string][]) {
  let text = readFileSync(file, 'utf8')
  for (const [find, put] of changes) {
    if (text.replace(find, '') === text) throw new Error(`${file} has no ${find}`)
    text = text.replace(find, put)
  }
  writeFileSync(file, text)
}

/** Writes our facts into the Android project that Capacitor has made. */
export function fitAndroid(project: string, settings: Settings) {
  const { version, permissions, features, knownApps } = facts.android
  const links = `    <intent-filter>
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
  ]
  edit(
    `${project}/app/src/main/AndroidManifest.xml`,
    ['</activity>', `${links}$&`],
    ['</manifest>', `${needs.map((line) => `    ${line}\n`).join('')}$&`],
  )
  edit(
    `${project}/app/build.gradle`,
    [/versionCode \d+/, `versionCode ${version.code}`],
    [/versionName ".*"/, `versionName "${version.name}"`],
    [/applicationId ".*"/, `applicationId "${settings.VITE_ANDROID_PACKAGE_NAME}"`],
  )
  fitAndroidLooks(`${project}/app/src/main/res`)
}

function fitAndroidLooks(resources: string) {
  const translucent = '<item name="android:windowIsTranslucent">@bool/translucent_splash</item>'
  edit(
    `${resources}/values/styles.xml`,
    [/<style name="AppTheme.NoActionBarLaunch".*>/, `$&\n        ${translucent}`],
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
  const infoFile = `${project}/App/App/Info.plist`
  const info = {
    ...(plist.parse(readFileSync(infoFile, 'utf8')) as object),
    ...permissionTexts,
    CFBundleDevelopmentRegion: 'zh_CN',
    CFBundleURLTypes: [{ CFBundleURLSchemes: [facts.scheme, settings.VITE_WX_APP_ID ?? ''].filter(Boolean) }],
    LSApplicationQueriesSchemes: knownSchemes,
    UIBackgroundModes: backgroundModes,
    UIUserInterfaceStyle: 'Light',
    // An iPad that shares its screen lets no app lock its orientation.
    UIRequiresFullScreen: true,
    UISupportedInterfaceOrientations: orientations,
    'UISupportedInterfaceOrientations~ipad': orientations,
  }
  writeFileSync(infoFile, plist.build(info))

  const domains = { 'com.apple.developer.associated-domains': [`applinks:${settings.PACKAGE_LINK_HOST}`] }
  writeFileSync(`${project}/App/App/App.entitlements`, plist.build({ ...entitlements, ...domains }))
  edit(`${project}/App/Podfile`, [/(platform :ios, )'.*'/, `$1'${oldestSystem}'`])
  edit(
    `${project}/App/App.xcodeproj/project.pbxproj`,
    [/(IPHONEOS_DEPLOYMENT_TARGET = ).*;/g, `$1${oldestSystem};`],
    [/(MARKETING_VERSION = ).*;/g, `$1${version.name};`],
    [/(CURRENT_PROJECT_VERSION = ).*;/g, `$1${version.code};`],
    [/(\t+)INFOPLIST_FILE/g, '$1CODE_SIGN_ENTITLEMENTS = App/App.entitlements;\n$&'],
  )
}
