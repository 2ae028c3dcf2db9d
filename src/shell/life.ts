import { parseAddress, type Query } from './navigation/address'
import { navigationIdle } from './navigation/navigation'
import { setForeground } from './navigation/stack'
import { notices } from './notices'
import { tellAll } from './page/page'

const listeners = { launch: new Set<() => void>(), show: new Set<() => void>(), hide: new Set<() => void>() }

/** How the app was opened. `arguments` is the link of its own scheme that brought it to the front, until it hides. */
export const launch = { query: {} as Query, arguments: '' }

export const onAppLaunch = (fn: () => void) => listeners.launch.add(fn)
export const onAppShow = (fn: () => void) => listeners.show.add(fn)
export const onAppHide = (fn: () => void) => listeners.hide.add(fn)

let hasLaunched = false
let inFront = false
/** One for each other app that hasn't answered yet: stops waiting for it. */
const handedOver = new Set<() => void>()
/** In ms. How long an answer may still come once the member is back: they may have left the other app without one. */
const patience = 3000
let patienceEnds: ReturnType<typeof setTimeout>
/** The other app has said nothing: what the member did there, nobody knows. */
const silence = () => Object.assign(new Error('The other app never answered'), { code: -1 })

async function appear() {
  // Before the launch nobody listens, though a link may have brought the app to the front already.
  if (inFront || !hasLaunched) return
  inFront = true
  tellAll(listeners.show)
  await setForeground(true)
}

async function disappear() {
  if (!inFront) return
  inFront = false
  await setForeground(false)
  tellAll(listeners.hide)
}

/**
 * Leaves for another app (a payment, a mini program, a system link) and comes back: the app hides, and is shown again
 * once `run` has ended and its caller has gone on, which may open another page. Rejects when the member is back without
 * an answer. With `waitsOn` it waits all the same: what `run` opened may still lie above the app.
 */
export async function handOver<T>(run: () => Promise<T>, { waitsOn = false } = {}): Promise<T> {
  let giveUp = () => {}
  const silent = new Promise<never>((_, reject) => {
    if (!waitsOn) giveUp = () => reject(silence())
  })
  handedOver.add(giveUp)
  await disappear()
  try {
    return await Promise.race([run(), silent])
  } finally {
    setTimeout(async () => {
      // A page that leaves when it is told the outcome must not be shown once more on its way.
      await navigationIdle()
      handedOver.delete(giveUp)
      if (!handedOver.size && document.visibilityState === 'visible') void appear()
    })
  }
}

/** The system has brought the app to the front, or put it away. Until the other app has answered, `handOver` does. */
export function followForeground(isInFront: boolean) {
  clearTimeout(patienceEnds)
  if (!handedOver.size) void (isInFront ? appear() : disappear())
  else if (isInFront) patienceEnds = setTimeout(stopWaiting, patience, [...handedOver])
}

/** Only what was open at the return counts as unanswered: the member may have left again since. */
function stopWaiting(unanswered: (() => void)[]) {
  // A stand-in's screen lies above the page, where it can still be answered.
  if (!notices.screens) unanswered.forEach((giveUp) => giveUp())
}

/** Another app follows a link of this one's scheme: the system brings it to the front with the link. */
export const openFromOutside = (link: string) => handOver(async () => void (launch.arguments = link))

/** What the address says of this start. A link or a notification that led here doesn't do so again at a reload. */
function readLaunchQuery() {
  const url = new URL(location.href)
  const { query } = parseAddress(url.search)
  for (const name of ['open', 'push']) url.searchParams.delete(name)
  history.replaceState(history.state, '', url)
  return query
}

/** Call it once, when the app's listeners are registered and before its first page opens. */
export async function startLife() {
  launch.query = readLaunchQuery()
  launch.arguments = launch.query.open ?? launch.arguments
  tellAll(listeners.launch)
  hasLaunched = true
  document.addEventListener('visibilitychange', () =>
    followForeground(document.visibilityState === 'visible'),
  )
  await appear()
}
