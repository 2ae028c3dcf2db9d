import { readFileSync } from 'node:fs'
import type { Page } from '@playwright/test'
import { createStudio } from '../../server/studio'
import { pluginHeaders, type System } from './native-plugins'
import { folder, server } from './settings'

interface Call {
  callbackId: string
  pluginId: string
  methodName: string
  options: Record<string, string>
}

type Data = Record<string, unknown>

interface NativeRequest {
  url: string
  method: string
  headers: Record<string, string>
  data?: string | FormPart[]
}

interface FormPart {
  key: string
  value: string
  type: 'string' | 'base64File'
  contentType: string
  fileName: string
}

function formOf(parts: FormPart[], system: System) {
  const form = new FormData()
  for (const { key, value, type, contentType, fileName } of parts) {
    // Android writes one byte for each character.
    const name = Buffer.from(fileName ?? '', system === 'android' ? 'latin1' : 'utf8').toString()
    const file = () => new File([Buffer.from(value, 'base64')], name, { type: contentType })
    form.append(key, type === 'string' ? value : file())
  }
  return form
}

/** Where the packed app's own files are served. On iOS the address begins with `capacitor:`, which no browser knows. */
const app = 'https://localhost'

/** A GET goes by this path of the app's own, and leaves through the system from there. */
const proxy = '/_capacitor_http_interceptor_'

/** Waits for its first listener, where nobody listened when it came. All others are lost. */
const retained = 'App.appUrlOpen'

/** In px. An iPhone that lies on its side shows none. */
const statusBar = { android: 24, ios: 47 }

const bridge: Record<System, string> = {
  android: `
    androidBridge = { postMessage: (message) => reachPhone(JSON.parse(message)) }
    CapacitorHttpAndroidInterface = { isEnabled: () => true }`,
  ios: `
    webkit = { messageHandlers: { bridge: { postMessage: reachPhone } } }
    prompt = (question) => String(JSON.parse(question).type === 'CapacitorHttp')`,
}

export type Phone = Awaited<ReturnType<typeof createPhone>>

/**
 * The packed app on a phone: Capacitor's own bridge runs in the page, and only what lies behind it is imitated.
 * This half stays when the app is closed.
 */
export async function createPhone(page: Page, system: System = 'android') {
  const studio = createStudio()
  /** By their origin. Any other can't be reached. */
  const servers: Record<string, (request: Request) => Response | Promise<Response>> = {
    [server]: (request) => studio.app.request(request),
  }
  /** What the plug-ins do, as `Plugin.method`; most answer nothing. Who throws refuses. */
  const plugins: Record<string, (options: Record<string, string>) => unknown> = {
    'AppLauncher.canOpenUrl': () => ({ value: true }),
    'AppLauncher.openUrl': () => ({ completed: true }),
    'Browser.open': () => {
      if (system === 'android') return putAway()
      // On an iPhone it lies over the app, which stays in front.
      if (isBrowsing) throw new Error('Unable to display URL')
      isBrowsing = true
    },
    'Browser.close': () => {
      if (!isBrowsing) throw new Error('No active window to close!')
      isBrowsing = false
    },
    'Camera.checkPermissions': () => ({ camera: 'granted', photos: 'granted' }),
    'Camera.requestPermissions': () => ({ camera: 'granted', photos: 'granted' }),
    'CapacitorHttp.request': (options) => sendNatively(options as unknown as NativeRequest),
    'Media.getAlbumsPath': () => {
      if (system === 'ios') throw new Error('Not implemented on iOS.')
      return { path: '/storage/emulated/0/Android/media/com.lumora.android' }
    },
    'Microphone.checkPermissions': () => ({ microphone: 'granted' }),
    'Microphone.requestPermissions': () => ({ microphone: 'granted' }),
    'SecureStorage.internalGetItem': ({ prefixedKey }) => ({ data: safe.get(prefixedKey!) ?? null }),
    'SecureStorage.internalSetItem': ({ prefixedKey, data }) => void safe.set(prefixedKey!, data!),
    'StatusBar.getInfo': () => ({ height: system === 'ios' && liesOnSide() ? 0 : statusBar[system] }),
  }
  const liesOnSide = () => page.viewportSize()!.width > page.viewportSize()!.height
  let isBrowsing = false
  const safe = new Map<string, string>()
  const calls: { name: string; options: Record<string, string> }[] = []
  const listeners = new Map<string, string[]>()
  const waiting = new Map<string, Data[]>()

  async function receive({ callbackId, pluginId, methodName, options }: Call) {
    const event = `${pluginId}.${options.eventName}`
    const heard = listeners.get(event) ?? []
    const answer = (result: object) => [{ callbackId, pluginId, methodName, ...result }]
    if (methodName === 'addListener') {
      listeners.set(event, [...heard, callbackId])
      const missed = waiting.get(event) ?? []
      waiting.delete(event)
      return missed.flatMap((data) => answer({ success: true, save: true, data }))
    }
    if (methodName === 'removeListener') {
      listeners.set(
        event,
        heard.filter((id) => id !== options.callbackId),
      )
      return []
    }
    const name = `${pluginId}.${methodName}`
    try {
      const data = await plugins[name]?.(options)
      // An iPhone answers with an empty record at least.
      return answer({ success: true, data: data ?? (system === 'ios' ? {} : undefined) })
    } catch (error) {
      const { message, code } = error as Error & { code?: string }
      return answer({ success: false, error: { message, code } })
    } finally {
      // Only now: a test that saw the call earlier would bring the app back before it has left.
      calls.push({ name, options })
    }
  }

  /** Tells the app's listeners of `Plugin.event`. */
  async function tell(event: string, data: Data = {}) {
    const heard = listeners.get(event) ?? []
    if (!heard.length && event === retained) waiting.set(event, [...(waiting.get(event) ?? []), data])
    const results = heard.map((callbackId) => ({ callbackId, success: true, save: true, data }))
    await page.evaluate((results) => results.forEach((result) => Capacitor.fromNative(result)), results)
  }

  const show = (state: DocumentVisibilityState) =>
    page.evaluate((state) => {
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, state)

  /** Another app comes to the front. */
  async function putAway() {
    await tell('App.appStateChange', { isActive: false })
    await show('hidden')
  }

  /** An iPhone shows the app before it hands over the link, Android afterwards. */
  async function bringBack(link?: string) {
    if (system === 'ios') await show('visible')
    if (link) await tell('App.appUrlOpen', { url: link })
    await tell('App.appStateChange', { isActive: true })
    if (system === 'ios') return
    await tell('App.resume')
    await show('visible')
  }

  async function send(url: string, init: RequestInit) {
    const server = servers[new URL(url).origin]
    if (!server) throw new Error(`${url} can't be reached`)
    return server(new Request(url, init))
  }

  async function sendNatively({ url, method, headers, data }: NativeRequest) {
    const sent = new Headers(headers)
    // The form brings its own, with the mark between its parts.
    if (typeof data === 'object') sent.delete('content-type')
    const body = typeof data === 'object' ? formOf(data, system) : data
    const answer = await send(url, { method, headers: sent, body })
    const isJson = answer.headers.get('content-type')?.includes('application/json')
    return {
      url,
      status: answer.status,
      headers: Object.fromEntries(answer.headers),
      data: isJson ? await answer.json() : await answer.text(),
    }
  }

  await page.exposeFunction('toPhone', receive)
  const setUp = `<script>
    const reachPhone = async (call) => (await toPhone(call)).forEach((result) => Capacitor.fromNative(result))
    Capacitor = { Plugins: {}, PluginHeaders: ${JSON.stringify(pluginHeaders(system))} }
    WEBVIEW_SERVER_URL = '${app}'
    ${bridge[system]}
    ${readFileSync(bridgeFile[system], 'utf8')}
  </script>`
  await page.route('**/*', async (route) => {
    const request = route.request()
    const { origin, pathname, searchParams } = new URL(request.url())
    if (origin === app && pathname === '/') {
      // Whoever listened went with the old page.
      listeners.clear()
      const html = readFileSync(`${folder}/www/index.html`, 'utf8')
      return route.fulfill({ contentType: 'text/html', body: html.replace('<head>', () => `<head>${setUp}`) })
    }
    if (origin === app && pathname !== proxy) return route.fulfill({ path: `${folder}/www${pathname}` })
    const url = origin === app ? searchParams.get('u')! : request.url()
    const init = { method: request.method(), headers: request.headers(), body: request.postData() }
    const answer = await send(url, init).catch(() => undefined)
    if (!answer) return route.abort()
    const headers = Object.fromEntries(answer.headers)
    await route.fulfill({ status: answer.status, headers, body: Buffer.from(await answer.arrayBuffer()) })
  })

  return {
    servers,
    plugins,
    tell,
    /** What the app asked of `Plugin.method` so far. */
    asked: (name: string) => calls.filter((call) => call.name === name).map(({ options }) => options),
    /** Starts the app, by a link if one is given. */
    async launch(link?: string) {
      waiting.clear()
      if (link) waiting.set('App.appUrlOpen', [{ url: link }])
      await page.goto(app)
    },
    putAway,
    bringBack,
    /** An iPhone asks something over the app, and calls it inactive meanwhile. */
    async ask() {
      await tell('App.appStateChange', { isActive: false })
      await tell('App.appStateChange', { isActive: true })
    },
    /** The member closes the browser that covers the app. */
    async closeBrowser() {
      if (system === 'android') return bringBack()
      isBrowsing = false
      await tell('Browser.browserFinished')
    },
  }
}

const bridgeFile = {
  android: 'node_modules/@capacitor/android/capacitor/src/main/assets/native-bridge.js',
  ios: 'node_modules/@capacitor/ios/Capacitor/Capacitor/assets/native-bridge.js',
}

declare const Capacitor: { fromNative(result: object): void }
