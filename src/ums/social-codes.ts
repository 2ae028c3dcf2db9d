/**
 * A code binds a WeChat or Apple account to the member. Only those that the server gave this app count: any link may
 * bring a page another, which would let its sender in.
 */
const given = new Set<unknown>()

export const socialCodes = {
  /** For the query of a page. */
  handOver<Code>(code: Code): Code {
    given.add(code)
    return code
  },
  /** It stays valid: a first try may fail. */
  take: (code?: string) => (given.has(code) ? code : undefined),
}
