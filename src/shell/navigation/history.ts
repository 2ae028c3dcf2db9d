import { watch } from 'vue'
import { formatAddress } from './address'
import { openAddress, pressBack } from './navigation'
import { navigation, onSettled, topPage } from './stack'
import { knownOrHome } from './page-loading'

/**
 * The browser's history follows the page stack: one entry for each page, above one that catches the last
 * press of the back button. The stack is right, the history is brought in line with it.
 */
let floor = 1
let at = 1
let moved: (() => void) | null = null
let work = Promise.resolve()

const depthOf = (state: unknown) => (state as { depth?: number } | null)?.depth

function go(delta: number) {
  return new Promise<void>((done) => {
    moved = done
    history.go(delta)
    // A browser that drops the step must not block those that follow.
    setTimeout(done, 500)
  }).finally(() => (moved = null))
}

function mirror() {
  work = work.then(async () => {
    const top = topPage.value
    if (!top) return
    const depth = floor + navigation.stack.length - 1
    const url = `#${formatAddress(top)}`
    if (at > depth) await go(depth - at)
    for (at = Math.min(at, depth); at < depth; at++) history.pushState({ depth: at + 1 }, '', url)
    if (location.hash !== url || depthOf(history.state) !== depth) history.replaceState({ depth }, '', url)
  })
}

async function onPopState(event: PopStateEvent) {
  if (moved) return moved()
  const depth = depthOf(event.state)
  if (depth === undefined) {
    // An address typed by hand, or a plain link to a page.
    at += 1
    history.replaceState({ depth: at }, '')
    return openAddress(knownOrHome(location.hash.slice(1))).finally(mirror)
  }
  const delta = depth - at
  const before = navigation.stack
  at = depth
  // Zero: a web page shown inside the app has added a step of its own.
  if (delta <= 0) await pressBack('system')
  // Nothing was closed, or the browser's forward button was used: back to the entry of the page that stays.
  if (delta && navigation.stack === before) {
    work = work.then(() => go(-delta)).then(() => void (at = depth - delta))
  }
  mirror()
}

export function startHistory() {
  const depth = depthOf(history.state)
  if (depth) {
    floor = at = depth
  } else {
    history.replaceState({ depth: 0 }, '')
    history.pushState({ depth: 1 }, '')
  }
  addEventListener('popstate', onPopState)
  onSettled(mirror)
  // A page notes there what it must still know when the browser loads it anew.
  watch(() => ({ ...topPage.value?.query }), mirror)
}
