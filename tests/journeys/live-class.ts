/*
 * Gives live class tests a `join` fixture that brings a demo member into a room on a phone of
 * their own, and the helpers to look at that phone and work it. A script put in before the app
 * notes the media tracks, peer connections and sockets the page opens in `window.opened`. The
 * helpers for devices, connections, sound and forged commands read that record, so they work only
 * on pages that came from `join`. Phones joined in one test share a studio cookie and so meet in
 * the same class.
 */
import type { Browser, Locator, Page } from '@playwright/test'
import type { DemoName } from '../../server/account/data/members'
import { demoRoomIds, type DemoRoom } from '../../server/live/data/demo-rooms'
import { findChromium } from '../../scripts/find-chromium.js'
import { button, expect, test as journey, top } from './journey'

declare global {
  interface Window {
    /** All that the page has ever opened. */
    opened: { tracks: MediaStreamTrack[]; connections: RTCPeerConnection[]; sockets: WebSocket[] }
  }
}

/** Runs in the browser, before the app. */
function keepTrack() {
  // Playwright sends this function to the browser as source text, so its body can't use anything
  // from the module around it except types.
  const opened: Window['opened'] = (window.opened = { tracks: [], connections: [], sockets: [] })
  for (const name of ['getUserMedia', 'getDisplayMedia'] as const) {
    // Bound because these methods throw when called without their `mediaDevices`.
    const open = navigator.mediaDevices[name].bind(navigator.mediaDevices)
    navigator.mediaDevices[name] = async (wanted) => {
      const stream = await open(wanted)
      opened.tracks.push(...stream.getTracks())
      return stream
    }
  }
  // Only construction is intercepted; static members such as `WebSocket.OPEN` and `instanceof`
  // checks still reach the real class.
  const noting = <Made extends object>(made: Made, list: unknown[]) =>
    new Proxy(made, {
      // `push` returns the new length, so one less is the index of the object just made: the first
      // push returns 1 and `list[0]` is handed to the app.
      construct: (target, given) => list[list.push(Reflect.construct(target as never, given)) - 1]!,
    })
  window.RTCPeerConnection = noting(RTCPeerConnection, opened.connections)
  window.WebSocket = noting(WebSocket, opened.sockets)
}

type RoomPage = 'index' | 'user' | 'manager' | 'open-class'
type Join = (as: DemoName, route: RoomPage, how?: { asManager?: boolean }) => Promise<Page>

/**
 * Prepares everything before the page exists: the studio, the record of what is opened, the login
 * and the class. The app then finds its course in `localStorage` when it starts.
 */
async function join(
  browser: Browser,
  studio: string,
  baseURL: string,
  ...[as, route, how]: Parameters<Join>
) {
  const context = await browser.newContext({ permissions: ['camera', 'microphone'], reducedMotion: 'reduce' })
  // Set before the first request: `context.request` and the pages share the cookies of the
  // context, so login, class and page all land in the same studio.
  await context.addCookies([{ name: 'studio', value: studio, url: baseURL }])
  await context.addInitScript(keepTrack)

  const room: DemoRoom = route === 'open-class' ? 'open' : 'small'
  const post = async (path: string, data: object, token = '') => {
    const headers = { Authorization: `Bearer ${token}` }
    return (await (await context.request.post(`/api/demo/${path}`, { data, headers })).json()).data
  }
  const { access_token } = await post('login', { as })
  const { courseInfo } = await post('live-class', { room, ...how }, access_token)
  // The course crosses over as a JSON string, since `localStorage` holds only strings. As an init
  // script it runs before the app's own code on each load.
  await context.addInitScript((course) => {
    localStorage.setItem('lumora/courseInfo', course)
    localStorage.setItem('lumora/room_options', '{"allow_recording":true}')
  }, JSON.stringify(courseInfo))

  const page = await context.newPage()
  const id = demoRoomIds[room]
  await page.goto(
    `/?as=${as}#/pages/room/${route}?room_id=${id}&course_plan_id=${id}&hall_id=4&courseware_id=1`,
  )
  // The timer leaves zero only after the page has come up and begun counting, so callers get a
  // room that is already running.
  await expect(top(page).getByRole('timer')).not.toHaveText('00:00:00')
  return page
}

/** A journey of several phones with Chromium's made-up cameras, all in the same studio. */
export const test = journey.extend<{ join: Join }>({
  launchOptions: {
    executablePath: findChromium(),
    args: [
      '--use-fake-device-for-media-stream',
      '--use-fake-ui-for-media-stream',
      // A machine for tests may have no other address.
      '--allow-loopback-in-peer-connection',
    ],
  },
  join: async ({ browser, baseURL }, use) => {
    // One studio for each test: its phones see each other, while tests running side by side don't.
    const studio = crypto.randomUUID()
    const pages: Page[] = []
    await use(async (...who) => {
      pages.push(await join(browser, studio, baseURL!, ...who))
      return pages.at(-1)!
    })
    // Runs after the test has ended, even if it failed. The browser itself outlives the test, so
    // contexts left open would keep their cameras and connections going.
    await Promise.all(pages.map((page) => page.context().close()))
  },
})

export const tile = (within: Locator, name: string) => within.getByRole('figure', { name })

export const answerDialog = (page: Page, text: string | RegExp) =>
  page.getByRole('alertdialog').filter({ hasText: text }).getByRole('button', { name: '确定' }).click()

/** New frames keep arriving in the video of a tile. */
export async function expectMoving(tile: Locator) {
  const frames = () =>
    tile
      .locator('video')
      .evaluate((video: HTMLVideoElement) => video.getVideoPlaybackQuality().totalVideoFrames)
  const first = await frames()
  // At least four new frames: if the first count is 10, the poll waits for 14. A frozen picture
  // stays at its count and fails.
  await expect.poll(frames).toBeGreaterThan(first + 3)
}

/** Which kinds of the own devices run. */
export const runningDevices = (page: Page) =>
  page.evaluate(() =>
    window.opened.tracks.flatMap(({ kind, readyState }) => (readyState === 'live' ? kind : [])).sort(),
  )

/**
 * Closed connections stay in the record, so they are filtered out rather than removed.
 */
export const openConnections = (page: Page) =>
  page.evaluate(
    () => window.opened.connections.filter(({ signalingState }) => signalingState !== 'closed').length,
  )

/** How loud all that has come from the others has been. */
export const soundHeard = (page: Page) =>
  page.evaluate(async () => {
    const reports = await Promise.all(window.opened.connections.map((connection) => connection.getStats()))
    const entries = reports.flatMap((report) => [...report.values()])
    // The energy adds up over a connection's life, so a result above zero means that sound came at
    // some time, not that it is coming now. Entries without this figure, such as video, add 0.
    return entries.reduce(
      (sum, one) => sum + (one.type === 'inbound-rtp' ? (one.totalAudioEnergy ?? 0) : 0),
      0,
    )
  })

/** Sends a room's command past the app, on the member's own line to chat. */
export const forge = (page: Page, room: DemoRoom, command: string, message: unknown) =>
  page.evaluate(
    ({ to, data }) => {
      const payload = { data, description: '自定义消息', extension: '' }
      const given = { ID: crypto.randomUUID(), type: 'TIMCustomElem', conversationType: 'GROUP', to, payload }
      // Takes the first socket that goes to the app's server and is open (`readyState` 1). If
      // there is none, `send` throws and the test fails.
      const line = window.opened.sockets.find(
        ({ url, readyState }) => url.includes('/api/') && readyState === 1,
      )!
      line.send(JSON.stringify({ channel: 'im', data: { id: 'forged', what: 'sendMessage', given } }))
    },
    { to: String(demoRoomIds[room]), data: JSON.stringify({ command, message }) },
  )

/** By a tap on the class above it. */
export const closeSheet = (page: Page) =>
  top(page)
    .getByRole('dialog')
    // The mask itself: it takes no tap while the sheet slides in, and so the click waits for that.
    .locator('> :first-child')
    .click({ position: { x: 20, y: 20 } })

/**
 * Returns only after the text stands in the writer's own chat and the sheet is closed, so the
 * buttons beneath can be tapped again.
 */
export async function write(page: Page, text: string) {
  await button(page, '聊天').click()
  await top(page).getByLabel('消息内容').fill(text)
  await top(page).getByLabel('消息内容').press('Enter')
  await expect(top(page).getByRole('dialog').getByText(text)).toBeVisible()
  await closeSheet(page)
}
