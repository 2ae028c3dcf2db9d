import {
  getCurrentInstance,
  inject,
  onUnmounted,
  shallowReactive,
  type Component,
  type InjectionKey,
} from 'vue'
import { appConfig } from '@/config/app'
import type { RouteOptions } from '@/config/routes'
import type { Query } from '../navigation/address'

/** Degrees by which content is turned in the upright phone. */
export type Turn = 0 | 90 | -90

export type BackSource = 'system' | 'bar' | 'code'

export interface ShareCard {
  title: string
  path: string
  imageUrl?: string
}

interface PageHooks {
  show: (event: { first: boolean }) => void
  hide: () => void
  backPress: (event: { from: BackSource }) => boolean | void
  reachBottom: () => void
  scroll: (event: { top: number }) => void
  pullDown: () => Promise<unknown> | void
  shareCard: (event: { to: 'chat' | 'timeline' }) => ShareCard
}

/** One entry of the stack. The same route may stand on it several times, each with an entry of its own. */
export interface Page {
  readonly key: number
  readonly route: string
  readonly query: Query
  readonly options: RouteOptions
  readonly component: Component
  readonly hooks: { [name in keyof PageHooks]: Set<PageHooks[name]> }
  /** False once the page has left the stack: a long set-up asks after each await. */
  alive: boolean
  seen: boolean
  /** Made anew, it would lose what somebody has done here. */
  isTouched: boolean
  /** What the page's component exposes to other pages. */
  exposed: unknown
  /** The page's one scroll container, and the layer above its bars where its popups stand. */
  scroll: HTMLElement | null
  layer: HTMLElement | null

  // A page may change these while it is open; they end with it.
  title: string
  statusStyle: 'dark' | 'light'
  statusBarHidden: boolean
  barButton: { icon: string; hidden?: boolean; onClick: () => void } | null
  tabBarHidden: boolean
  /** Nothing leads away from it: no step back, no link, no notification. */
  isInescapable: boolean
  landscape: boolean
  /** Height in px of a bar that the page draws over its scroll container; sticky rows stand below it. */
  barHeight: number
  /** The turn of what the page shows full screen; null while nothing is. */
  full: Turn | null
  /** The page scrolls again when every lock has been taken off. */
  locks: number
  lockScroll(): () => void
  /** The levels of the popups open in its layer: only the highest can be reached, and the page when all are closed. */
  popups: number[]

  /** Timers that end with the page, so that a delayed step never fires on the page below. */
  after(ms: number, fn: () => void): () => void
  every(ms: number, fn: () => void): () => void
  /** `after` as a promise. It never settles when the page is gone first, so nothing after it runs. */
  wait(ms: number): Promise<void>
  /** Runs when the page leaves the stack, or at once if it has left. */
  onGone(fn: () => void): () => void
}

export const hidesStatusBar = (page: Page) => page.statusBarHidden || page.landscape || page.full !== null

let lastKey = 0

export function createPage(route: string, query: Query, options: RouteOptions, component: Component): Page {
  const endings = new Set<() => void>()
  const onGone = (fn: () => void) => {
    // An answer that comes too late may still ask for a timer.
    if (page.alive) endings.add(fn)
    else fn()
    return () => endings.delete(fn)
  }
  const page = shallowReactive<Page>({
    key: ++lastKey,
    route,
    query: shallowReactive(query),
    options,
    component,
    hooks: {
      show: new Set(),
      hide: new Set(),
      backPress: new Set(),
      reachBottom: new Set(),
      scroll: new Set(),
      pullDown: new Set(),
      shareCard: new Set(),
    },
    alive: true,
    seen: false,
    isTouched: false,
    exposed: null,
    scroll: null,
    layer: null,
    title: options.title ?? appConfig.appName,
    statusStyle: 'dark',
    statusBarHidden: false,
    barButton: null,
    tabBarHidden: false,
    isInescapable: false,
    landscape: options.landscape ?? false,
    barHeight: 0,
    full: null,
    locks: 0,
    popups: [],
    lockScroll() {
      page.locks++
      let held = true
      return () => {
        if (held) page.locks--
        held = false
      }
    },
    after(ms, fn) {
      const timer = setTimeout(() => {
        forget()
        fn()
      }, ms)
      const forget = onGone(() => clearTimeout(timer))
      return () => {
        clearTimeout(timer)
        forget()
      }
    },
    wait: (ms) => new Promise((done) => page.after(ms, done)),
    every(ms, fn) {
      const timer = setInterval(fn, ms)
      const forget = onGone(() => clearInterval(timer))
      return () => {
        clearInterval(timer)
        forget()
      }
    },
    onGone,
  })
  ends.set(page, endings)
  return page
}

const ends = new WeakMap<Page, Set<() => void>>()

/** Called by the stack when it lets go of a page. */
export function endPage(page: Page) {
  page.alive = false
  tellAll(ends.get(page)!)
}

/** Every listener hears it, whatever becomes of the others. */
export function tellAll<Event extends unknown[]>(
  listeners: Iterable<(...event: Event) => unknown>,
  ...event: Event
) {
  for (const tell of listeners) {
    try {
      tell(...event)
    } catch (error) {
      void Promise.reject(error)
    }
  }
}

export const pageKey: InjectionKey<Page> = Symbol('page')

/** The page that a component stands in. To be called during set-up, like all the hooks below. */
export function usePage(): Page {
  const page = inject(pageKey, null)
  if (!page) throw new Error('usePage: not inside a page')
  return page
}

function hook<Name extends keyof PageHooks>(name: Name) {
  return (fn: PageHooks[Name]) => {
    const hooks = usePage().hooks[name]
    hooks.add(fn)
    if (getCurrentInstance()) onUnmounted(() => hooks.delete(fn))
  }
}

export const onShow = hook('show')
export const onHide = hook('hide')
/** Return true to stay. The top page is asked once, whatever the number of steps. */
export const onBackPress = hook('backPress')
/** 50 px before the end, once per arrival, and again when new content leaves the end in view. */
export const onReachBottom = hook('reachBottom')
export const onPageScroll = hook('scroll')
/** The ring turns until the promise settles. For routes with `pullRefresh`. */
export const onPullDownRefresh = hook('pullDown')
export const onShareCard = hook('shareCard')

/** Every show but the first: where most pages load again. */
export function onReshow(fn: () => void) {
  onShow(({ first }) => {
    if (!first) fn()
  })
}
