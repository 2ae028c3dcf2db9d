/**
 * Runs in the packed page itself, since a web view that is too old can't even read the app's code. Where no page has
 * come up, it says what to do; an app that comes up later takes the place of these words.
 */
export function explainOldWebView(oldest: number) {
  setTimeout(() => {
    const version = /Chrome\/(\d+)/.exec(navigator.userAgent)
    if (!version || Number(version[1]) >= oldest || document.querySelector('.page')) return
    document.getElementById('app')!.innerHTML =
      '<p style="margin: 30vh 24px; font: 16px/1.8 sans-serif">手机系统的网页组件（WebView）版本过低，无法显示Lumora。请在应用商店更新“WebView”，或升级手机系统，然后重新打开。</p>'
    // @ts-expect-error The packed page has Capacitor's bridge.
    Capacitor.nativePromise('SplashScreen', 'hide')
  }, 4000)
}
