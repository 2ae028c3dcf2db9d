import { randomUUID } from 'node:crypto'
import type { HonoRequest } from 'hono'
import type { Member } from './data/members.ts'
import type { Studio } from './core.ts'

/** Who is logged in: access tokens that run out, and refresh tokens that hold until the session ends. */
export function sessions({ now, tokenLifetime }: Studio) {
  const access = new Map<string, { refresh: string; until: number }>()
  const refresh = new Map<string, Member>()

  function issue(refreshToken: string) {
    const token = randomUUID()
    access.set(token, { refresh: refreshToken, until: now() + tokenLifetime * 1000 })
    return {
      access_token: token,
      refresh_token: refreshToken,
      expires_in: tokenLifetime,
      token_type: 'Bearer',
    }
  }

  function find(request: HonoRequest) {
    const token = request.header('authorization')?.replace(/^Bearer /, '') ?? ''
    const held = access.get(token)
    return held && held.until > now() ? held : undefined
  }

  return {
    start(member: Member) {
      const token = randomUUID()
      refresh.set(token, member)
      return issue(token)
    },
    /** The refresh token stays the same, so that an answer lost on the way can be asked for again. */
    renew: (token: string) => (refresh.has(token) ? issue(token) : undefined),
    memberOf: (request: HonoRequest) => refresh.get(find(request)?.refresh ?? ''),
    end(request: HonoRequest) {
      refresh.delete(find(request)?.refresh ?? '')
    },
    /** On every phone: after a new password or a removed account. */
    endAll(member: Member) {
      for (const [token, owner] of refresh) if (owner === member) refresh.delete(token)
    },
  }
}
