import type { LatestManifest } from '../../src/hooks/outside/check-update.ts'
import type { Studio } from '../core.ts'

/** What the panel beside the phone offers to its app. */
export type Release = 'none' | 'app' | 'mandatory' | 'resource'

/** The builds that are on the phones. */
const installed: Record<string, number> = { android: 125, ios: 148, harmony: 104 }
const newestResource = 477

const wait = (ms: number) => new Promise((done) => setTimeout(done, ms))

/** The publishing host: a manifest for each system, and the packages that it names. */
export function publish({ get, post }: Studio) {
  let release: Release = 'none'

  post<{ release: Release }>('demo/release', ({ body }) => {
    release = body.release ?? 'none'
  })

  get('publish/yoga/:os/latest.json', ({ request }) => {
    const os = request.param('os') ?? ''
    const build = installed[os] ?? 0
    const address = (file: string) => new URL(`../${file}`, new URL('.', request.url)).href
    const hasNewApp = release === 'app' || release === 'mandatory'
    return Response.json({
      versionName: '1.4.0',
      versionCode: hasNewApp ? build + 1 : build,
      appUrl: address(os === 'ios' ? 'app-store.html' : 'lumora.apk'),
      title: '发现新版本',
      contents: [
        '· 约课更快：常去的门店排在最前面',
        '· 录播课支持倍速播放',
        '· 练习报告可以保存为图片分享',
        '· 修复了一些已知问题',
      ].join('\n'),
      is_mandatory: release === 'mandatory',
      ...(release === 'resource' && {
        wgtVersionCode: newestResource,
        wgtUrl: address('lumora.wgt'),
        is_silently: true,
      }),
    } satisfies LatestManifest)
  })

  /** Holds nothing to install, but takes its time as a real one would. */
  get('publish/yoga/lumora.apk', () => {
    const parts = 40
    const part = new Uint8Array(32 * 1024)
    let sent = 0
    const body = new ReadableStream({
      async pull(stream) {
        if (sent++ === parts) return stream.close()
        await wait(60)
        stream.enqueue(part)
      },
    })
    return new Response(body, { headers: { 'content-length': String(parts * part.length) } })
  })

  get('publish/yoga/lumora.wgt', () => Response.json({ resource: newestResource }))

  get(
    'publish/yoga/app-store.html',
    () =>
      new Response('<!doctype html><title>App Store</title><p>演示页面：手机上会打开 App Store。', {
        headers: { 'content-type': 'text/html; charset=utf-8' },
      }),
  )
}
