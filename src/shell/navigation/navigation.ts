import { routes } from '@/config/routes'
import { homeRoute } from '@/config/tab-bar'
import { formatAddress, parseAddress, type QueryInput } from './address'
import { createPage, type BackSource, type Page } from '../page/page'
import {
  giveUpWaiting,
  knownOrHome,
  makePage,
  NavigationError,
  setPageFiles,
  type PageFiles,
} from './page-loading'
import { navigation, setPages, slideTime, topPage } from './stack'

/** Steps run in the order in which they were asked for, since a page's code may still have to arrive. */
let turn: Promise<unknown> | null = null

export function inTurn<T>(step: () => Promise<T>): Promise<T> {
  const mine = turn ? turn.then(step, step) : step()
  const end = mine
    .catch(() => undefined)
    .then(() => {
      if (turn === end) turn = null
    })
  turn = end
  return mine
}

/** Settles when no step is under way. */
export async function navigationIdle() {
  while (turn) await turn
}

/** The address that is being pushed, until it has slid in: a second tap must not open it twice. */
let opening = ''

function change(stack: Page[], idleTabs: Page[], motion: typeof navigation.motion) {
  if (topPage.value?.isInescapable) return Promise.resolve()
  if (motion !== 'push') opening = ''
  return setPages(stack, idleTabs, motion)
}

/** Tab pages that stay alive when the whole stack gives way. */
const tabsBesides = (route: string) =>
  [...navigation.idleTabs, ...navigation.stack.slice(0, 1)].filter(
    (page) => page.options.tab !== undefined && page.route !== route,
  )

/** Opens a page above the current one. Rejects for a tab page and for an unknown route. */
export function push(address: string, query?: QueryInput): Promise<void> {
  const target = parseAddress(address, query)
  const text = formatAddress(target)
  if (opening === text) return Promise.resolve()
  opening = text
  const free = () => {
    if (opening === text) opening = ''
  }
  return inTurn(async () => {
    if (routes[target.route]?.tab !== undefined)
      throw new NavigationError(`A tab is switched to, not pushed: ${text}`)
    const page = await makePage(address, query)
    await change([...navigation.stack, page], navigation.idleTabs, 'push')
    setTimeout(free, slideTime)
  }).catch((error) => {
    free()
    throw error
  })
}

/** Opens a page in the place of the current one. */
export function replace(address: string, query?: QueryInput): Promise<void> {
  if (routes[parseAddress(address).route]?.tab !== undefined) return switchTab(address, query)
  giveUpWaiting()
  return inTurn(async () => {
    const page = await makePage(address, query)
    await change([...navigation.stack.slice(0, -1), page], navigation.idleTabs, 'none')
  })
}

/** Closes every page, the tabs too, and starts anew with this one. */
export function relaunch(address: string, query?: QueryInput): Promise<void> {
  giveUpWaiting()
  return inTurn(async () => {
    const page = await makePage(address, query)
    await change([page], [], 'none')
  })
}

/** Closes the pages above the tabs and shows this tab. One that is open already doesn't get the query. */
export function switchTab(address: string, query?: QueryInput): Promise<void> {
  giveUpWaiting()
  return inTurn(async () => {
    const { route } = parseAddress(address)
    if (routes[route] && routes[route].tab === undefined) throw new NavigationError(`Not a tab: /${route}`)
    const known = [...navigation.idleTabs, ...navigation.stack.slice(0, 1)].find(
      (page) => page.route === route,
    )
    const page = known ?? (await makePage(address, query))
    const motion = navigation.stack.length > 1 && navigation.stack[0] === page ? 'back' : 'none'
    await change([page], tabsBesides(route), motion)
  })
}

/** For addresses from outside, which may name a tab as well as a page. */
export function openAddress(address: string, query?: QueryInput): Promise<void> {
  const isTab = routes[parseAddress(address).route]?.tab !== undefined
  return isTab ? switchTab(address, query) : push(address, query)
}

/** Makes the top page anew, with the same query. */
export function reopen(): Promise<void> {
  return inTurn(async () => {
    const top = topPage.value
    if (!top) return
    const page = createPage(top.route, top.query, top.options, top.component)
    await change([...navigation.stack.slice(0, -1), page], navigation.idleTabs, 'none')
  })
}

function refuses(from: BackSource) {
  if (topPage.value?.isInescapable) return true
  return [...(topPage.value?.hooks.backPress ?? [])].map((fn) => fn({ from })).includes(true)
}

/** False when the page refused or there was nothing to close. */
export function back(steps = 1): Promise<boolean> {
  giveUpWaiting()
  return stepBack(steps, 'code')
}

function stepBack(steps: number, from: BackSource): Promise<boolean> {
  return inTurn(async () => {
    if (navigation.stack.length < 2 || refuses(from)) return false
    await change(
      navigation.stack.slice(0, Math.max(1, navigation.stack.length - steps)),
      navigation.idleTabs,
      'back',
    )
    return true
  })
}

/** The arrow of every bar: a page that stands alone has nothing below it but home. */
export function backOrHome(): Promise<unknown> {
  return navigation.stack.length > 1 ? back() : relaunch(homeRoute)
}

const backAnswers = new Set<() => boolean>()

/**
 * For what lies above the page, such as a popup or a dialog: the phone's back key goes to it first, to the latest of
 * several. `fn` says whether it has dealt with the key.
 */
export function answerBackFirst(fn: () => boolean) {
  backAnswers.add(fn)
  return () => backAnswers.delete(fn)
}

/**
 * The phone's back key, the browser's back button, an edge swipe, or the arrow of the shell's bar. False on a tab
 * where nothing answers it: a phone then leaves the app.
 */
export async function pressBack(from: 'system' | 'bar' = 'system'): Promise<boolean> {
  if (from === 'system' && [...backAnswers].reverse().some((answer) => answer())) return true
  if (giveUpWaiting()) return true
  if (navigation.stack.length > 1) {
    await stepBack(1, from)
  } else if (!refuses(from)) {
    if (topPage.value?.options.tab !== undefined) return false
    await relaunch(homeRoute)
  }
  return true
}

/** Opens the page that the address names, or home when its code can't be loaded. */
export function startNavigation(files: PageFiles, address: string): Promise<void> {
  setPageFiles(files)
  return inTurn(async () => {
    const page = await makePage(knownOrHome(address)).catch((error) => {
      void Promise.reject(error)
      return makePage(homeRoute)
    })
    await change([page], [], 'none')
  })
}
