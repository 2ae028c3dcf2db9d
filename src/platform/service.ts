/**
 * A capability that a phone or a vendor gives: an object of plain functions, one file each. What stands here
 * works in a browser. A phone package puts its own in its place before the app opens, whole or in part:
 *
 *     payment.use({ wechat: (order) => handOver(() => native.pay('wxpay', order)) })
 *
 * What leads to another app runs in the shell's `handOver`, as here: its caller hears the outcome before the page
 * shows again. Callers go through the object (`payment.wechat(order)`) and never keep one of its functions.
 */
export function service<T extends object>(browser: T): T & Replaceable<T> {
  const handedIn: Partial<T> = {}
  return Object.assign(browser, {
    use: (own: Partial<T>) => void Object.assign(browser, Object.assign(handedIn, own)),
    fallBackTo: (other: Partial<T>) => void Object.assign(browser, other, handedIn),
  })
}

interface Replaceable<T> {
  use(own: Partial<T>): void
  /** Takes the place of the browser's version, but not of what a package has handed in. */
  fallBackTo(other: Partial<T>): void
}

/** How every capability fails: a code to decide by and a message to show. */
export class ServiceError extends Error {
  override name = 'ServiceError'

  constructor(
    public code: string | number,
    message: string,
  ) {
    super(message)
  }
}
