import { randomUUID } from 'node:crypto'
import type { FormerAccount } from '../../../src/api/records/videos.ts'
import { members } from '../../account/members.ts'
import type { Studio } from '../../core.ts'

/** Stands in for the site of the studio's older brand: it names balances, and carries none over. */
export function formerSite({ post, use }: Studio) {
  const { demo } = use(members)
  const accounts = new Map([
    [demo.plain, { is_sync: 0, account: { points: 36, remaining_days: 12 } }],
    [demo.vip, { is_sync: 1 }],
  ])

  post(
    'mix/video/member/zq-member-account/get',
    ({ member }): FormerAccount => accounts.get(member) ?? { is_sync: -1 },
  )
  post('mix/video/member/zq-member-account/token', ({ member }) => `${member.id}-${randomUUID()}`)
}
