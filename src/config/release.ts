/** What this release calls itself on each system. Read by the app, and by the script that packs it. */
export const release = {
  scheme: 'lumora',
  androidVersionName: '1.3.0',
  androidVersionCode: '125',
  iosVersionName: '1.1.10',
  iosVersionCode: '148',
  hwVersionName: '1.0.0',
  hwVersionCode: '104',
  wgtVersionCode: '476',
}
