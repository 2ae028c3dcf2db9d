/** What engineers add to the projects in their IDEs: a file, the place, and what they write before it. */
export const additions = [
  [
    'android/app/build.gradle',
    'buildTypes {',
    'signingConfigs { release { storeFile file("studio.jks") } }\n',
  ],
  [
    'android/app/src/main/AndroidManifest.xml',
    '</application>',
    '<activity android:name=".VendorActivity" />\n',
  ],
  ['ios/App/Podfile', '# Add your Pods here', "pod 'VendorPush'\n"],
  ['ios/App/App.xcodeproj/project.pbxproj', 'INFOPLIST_FILE', 'DEVELOPMENT_TEAM = ABCDE12345;\n'],
  ['ios/App/App/Info.plist', '<string>weixin</string>', '<string>vendorpay</string>'],
] as const
