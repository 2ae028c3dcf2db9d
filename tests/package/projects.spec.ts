/*
 * Reads the projects that the setup has packed twice into the test folder, and writes nothing
 * itself. The tests compare manifests, build files and property lists with the settings, as text
 * or parsed. The last one looks at the effect of the second run, so it needs the additions and the
 * former WeChat id that the setup used in the first.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from '@playwright/test'
import plist from 'plist'
import { additions } from './engineer'
import { folder, formerWechat } from './settings'

const read = (file: string) => readFileSync(`${folder}/${file}`, 'utf8')

test('the Android project asks for what the app needs, and answers its links', () => {
  const manifest = read('android/app/src/main/AndroidManifest.xml')
  // With the `g` flag `match` returns every hit, so the length is the number of permissions.
  expect(manifest.match(/<uses-permission /g)).toHaveLength(23)
  expect(manifest).toContain('android.permission.RECORD_AUDIO')
  expect(manifest).toMatch(/<activity[^]*BROWSABLE" \/>\s*<data android:scheme="lumora" \/>[^]*<\/activity>/)
  expect(read('android/app/build.gradle')).toMatch(/versionCode 125\s+versionName "1.3.0"/)
  expect(read('android/app/build.gradle')).toContain('applicationId "com.lumora.android"')
  const styles = read('android/app/src/main/res/values/styles.xml')
  expect(styles).toMatch(/Launch"[^]*<item name="android:windowIsTranslucent"/)
  // The count covers the whole file, so three styles have to carry the item, not just the launch
  // style.
  expect(styles.match(/<item name="android:windowOptOutEdgeToEdgeEnforcement">true/g)).toHaveLength(3)
  expect(JSON.parse(read('android/app/src/main/assets/capacitor.config.json'))).toMatchObject({
    android: { appendUserAgent: 'lumora/1.3.0.125-476' },
    plugins: { CapacitorHttp: { enabled: true }, SplashScreen: { launchAutoHide: false } },
  })
  expect(read('android/app/src/main/assets/capacitor.plugins.json')).toContain('@capacitor/keyboard')
})

test("a backup of an Android phone leaves out the member's tokens", () => {
  const manifest = read('android/app/src/main/AndroidManifest.xml')
  expect(manifest).toMatch(/allowBackup="false"\s+android:dataExtractionRules="@xml\/no_backup"/)
  const rules = read('android/app/src/main/res/xml/no_backup.xml')
  expect(rules).toMatch(/<device-transfer><exclude domain="root" \/>/)
})

test('the iOS project says why it asks, and plays on in the background', () => {
  expect(plist.parse(read('ios/App/App/Info.plist'))).toMatchObject({
    CFBundleDisplayName: 'Lumora',
    CFBundleURLTypes: [{ CFBundleURLSchemes: expect.arrayContaining(['lumora']) }],
    NSLocalNetworkUsageDescription: '发现网络中的设备以供投屏使用',
    UIBackgroundModes: ['audio'],
  })
  // The keyboard plug-in belongs to Android alone: its list of plug-ins above must name it, the
  // Podfile here must not.
  expect(read('ios/App/Podfile')).not.toContain('CapacitorKeyboard')
  expect(read('ios/App/App.xcodeproj/project.pbxproj')).toMatch(/CURRENT_PROJECT_VERSION = 148;/)
})

test('a second run keeps what engineers have added, and takes back what the settings no longer say', () => {
  // The skipped middle entry is the place of insertion. `trim` leaves the white space around an
  // addition out of the comparison.
  for (const [file, , added] of additions) expect(read(file)).toContain(added.trim())
  // The first run was given this id and the second the one from `serverSettings`, so a trace of it
  // would mean that old values pile up.
  expect(read('ios/App/App/Info.plist')).not.toContain(formerWechat)
})
