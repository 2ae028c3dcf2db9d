import { ref, type Component } from 'vue'
import { routes } from '@/config/routes'
import { homeRoute } from '@/config/tab-bar'
import { wait, whenIdle } from '@/utils/wait'
import { formatAddress, parseAddress, type Address, type QueryInput } from './address'
import { createPage, usePage, type Page } from '../page/page'

/** A step that can't be taken. When no caller catches it, the app's start-up leaves one line in the log. */
export class NavigationError extends Error {
  override name = 'NavigationError'
}

/** Its code didn't arrive. */
export class PageNotLoaded extends NavigationError {}

export type PageFiles = Record<string, () => Promise<{ default: Component }>>
let files: PageFiles = {}

/** Pages whose code is here: to import it once more would keep a tap waiting for two frames. */
const arrived = new Map<string, Component>()
/** Pages whose code has been asked for in vain. */
const lost = new Set<string>()

export function setPageFiles(own: PageFiles) {
  files = own
  arrived.clear()
}

async function fetchPage(route: string) {
  const { default: component } = await files[route]!().catch((error) => {
    lost.add(route)
    throw error
  })
  arrived.set(route, component)
  return component
}

const isKnown = (route: string) => Object.hasOwn(files, route)

/** An address that was typed, or kept from another day, opens home when it names no page. */
export const knownOrHome = (address: string) => (isKnown(parseAddress(address).route) ? address : homeRoute)

/** A page for the stack, once its code has arrived. */
export async function makePage(address: string, query?: QueryInput): Promise<Page> {
  const target = parseAddress(address, query)
  const { route } = target
  if (!isKnown(route)) throw new NavigationError(`There is no such page: /${route}`)
  const component = arrived.get(route) ?? (await arrival(target))
  return createPage(route, target.query, routes[route]!, component)
}

let lastMove = 0
for (const move of ['scroll', 'pointerdown']) {
  addEventListener(move, () => (lastMove = performance.now()), { capture: true, passive: true })
}

/**
 * What the member is likely to open next, pages by their route: its code comes while they look at this page, so that
 * a first tap is as fast as any later one. Code that arrives costs a few frames: while something moves, it waits.
 */
export function useAhead(...likely: (string | (() => Promise<unknown>))[]) {
  const page = usePage()
  page.after(2000, async () => {
    for (const next of likely) {
      await stillness()
      if (!page.alive) return
      await (typeof next === 'string' ? fetchPage(next) : next()).catch(() => undefined)
    }
  })
}

async function stillness() {
  while (performance.now() - lastMove < 500) await wait(500)
  await whenIdle()
}

/** On a bad connection the member sees that a page is coming. */
export const isWaiting = ref(false)

/** Ends the wait: the member went back, or somewhere from where the page would be closed at once. */
let stopWaiting: (() => void) | null = null

/** False when no page was on its way. */
export function giveUpWaiting(): boolean {
  const wasComing = stopWaiting !== null
  stopWaiting?.()
  return wasComing
}

async function arrival(address: Address): Promise<Component> {
  const wasLost = lost.has(address.route)
  let isAwaited = true
  const coming = fetchPage(address.route).catch(async (error) => {
    if (wasLost && (await isReachable()) && isAwaited) await startAnewAt(address)
    throw error
  })
  const givenUp = new Promise<never>((_, reject) => {
    stopWaiting = () => reject(new NavigationError('The member didn’t wait'))
  })
  try {
    return await codeOf(Promise.race([coming, givenUp]))
  } finally {
    isAwaited = false
    stopWaiting = null
  }
}

const isReachable = () =>
  fetch(location.pathname, { method: 'HEAD', cache: 'no-store' }).then(
    (answer) => answer.ok,
    () => false,
  )

/** Most browsers never ask again for code that once failed to come. With the line back, only a new start brings it. */
function startAnewAt(address: Address) {
  history.replaceState(history.state, '', `#${formatAddress(address)}`)
  location.reload()
  return new Promise<never>(() => {})
}

/** What the member waits for: slow code shows that it is coming, lost code says so. */
export async function codeOf<T>(coming: Promise<T>): Promise<T> {
  const slow = setTimeout(() => (isWaiting.value = true), 300)
  try {
    return await coming
  } catch (error) {
    throw error instanceof NavigationError ? error : new PageNotLoaded((error as Error).message)
  } finally {
    clearTimeout(slow)
    isWaiting.value = false
  }
}
