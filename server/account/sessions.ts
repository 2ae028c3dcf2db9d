import { randomUUID } from 'node:crypto'
import { refuse } from '../answers.ts'
import type { Member } from './data/members.ts'

/** Who is logged in: access tokens that run out, and refresh tokens that hold until the session ends. */
export function sessions({ now, tokenLifetime }: { now: () => number; tokenLifetime: number }) {
  const access = new Map<string, { refreshToken: string; until: number }>()
  const refresh = new Map<string, Member>()

  function issue(refreshToken: string) {
    const token = randomUUID()
    access.set(token, { refreshToken, until: now() + tokenLifetime * 1000 })
    return {
      access_token: token,
      refresh_token: refreshToken,
      expires_in: tokenLifetime,
      token_type: 'Bearer',
    }
  }

  return {
    start(member: Member) {
      if (member.removedAt) refuse(400, 'DESTROYING', '账号正在注销中，暂时不能登录')
      const refreshToken = randomUUID()
      refresh.set(refreshToken, member)
      return issue(refreshToken)
    },
    /** The refresh token stays the same, so that an answer lost on the way can be asked for again. */
    renew: (refreshToken: string) => (refresh.has(refreshToken) ? issue(refreshToken) : undefined),
    memberOf(token: string) {
      const held = access.get(token)
      return held && held.until > now() ? refresh.get(held.refreshToken) : undefined
    },
    /** Whose session a token belongs to, also after it has run out. */
    holderOf: (token: string) => refresh.get(access.get(token)?.refreshToken ?? ''),
    end: (token: string) => void refresh.delete(access.get(token)?.refreshToken ?? ''),
    /** On every phone: after a new password or the account's removal. */
    endAll(member: Member) {
      for (const [token, owner] of refresh) if (owner === member) refresh.delete(token)
    },
  }
}
