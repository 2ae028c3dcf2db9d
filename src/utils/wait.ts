export const wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))

/** When the browser has nothing better to do, or a second has gone by. */
export const whenIdle = () =>
  new Promise<unknown>((resolve) => {
    // Safari doesn't have it.
    if ('requestIdleCallback' in window) requestIdleCallback(resolve, { timeout: 1000 })
    else setTimeout(resolve, 300)
  })
