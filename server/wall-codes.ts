import type { Studio } from './core.ts'

/**
 * Demo only: the codes that hang in the studios and at activities, and those that members show, for the stand-in of
 * the scanner. A name keeps its latest code.
 */
export function wallCodes({ get }: Studio) {
  const codes = new Map<string, string>()
  get('demo/sign-codes', () => [...codes].map(([name, text]) => ({ name, text })))
  return { hang: (name: string, text: string) => void codes.set(name, text) }
}
