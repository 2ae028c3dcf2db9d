import { randomUUID } from 'node:crypto'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import type { Member, Provider } from './data/members.ts'
import { members, picture } from './members.ts'

/**
 * Accounts of WeChat and Apple, and the members that they log in. There is no provider to ask here whose a
 * code is, so the code of the app's stand-in is the account's own name.
 */
export function socialAccounts(studio: Studio) {
  const people = studio.use(members)
  /** What a proven account may still be bound by, after the answer that it has no member or another one. */
  const proven = new Map<string, { provider: Provider; account: string }>()

  const holderOf = (provider: Provider, account: string) =>
    people.find((member) => member.social[provider] === account)

  function prove(provider: Provider, account: string) {
    const social_auth_code = randomUUID()
    proven.set(social_auth_code, { provider, account })
    return { social_auth_code }
  }

  return {
    login(provider: Provider, account: string): Member {
      return (
        holderOf(provider, account) ??
        refuse(400, 'SOCIAL_PROVIDER_NOT_AUTH', '请先绑定手机号', prove(provider, account))
      )
    },
    /** Binds an account that nobody holds. */
    bind(member: Member, provider: Provider, account: string) {
      const holder = holderOf(provider, account)
      if (holder && holder !== member) {
        refuse(422, 'SOCIAL_PROVIDER_AUTHED', '该账号已绑定其他会员', {
          ...prove(provider, account),
          authed_user: { name: holder.nickname, avatar_url: picture(holder.avatar) },
        })
      }
      member.social[provider] = account
    },
    /** Binds the account of an earlier answer, taking it from whoever holds it. */
    rebind(member: Member, code: string) {
      const known = proven.get(code) ?? refuse(400, 'SOCIAL_AUTH_CODE_ERROR', '授权已失效，请重新授权')
      proven.delete(code)
      const holder = holderOf(known.provider, known.account)
      if (holder) delete holder.social[known.provider]
      member.social[known.provider] = known.account
    },
  }
}
