import type { Studio } from './core.ts'

/** Demo only: the codes that hang in the studios and at activities, for the stand-in of the scanner. */
export function wallCodes({ get }: Studio) {
  const codes: { name: string; text: string }[] = []
  get('demo/sign-codes', () => codes)
  return { hang: (name: string, text: string) => void codes.push({ name, text }) }
}
