import type { GiftPackStatus } from '../../src/api/MemberApi.ts'
import type { Studio } from '../core.ts'
import { members } from '../account/members.ts'

/** The learning packs for new members, and who follows the official account that gives them out. */
export function gifts(studio: Studio) {
  const { get, post } = studio
  const { demo } = studio.use(members)
  const isInvited = new Set([demo.plain, demo.fresh])

  get('crm/member/member/subscribes', ({ member }) => (member === demo.plain ? [] : ['wechat_service']))

  /** Answers nothing where there is no pack to come. */
  post('activity/member/gift/auto-receive-all', ({ member }) =>
    isInvited.has(member) ? { key: 'newbie_pack' } : undefined,
  )

  post('activity/member/gift/pack-status', ({ member }): GiftPackStatus | undefined =>
    isInvited.has(member) ? { status: 0 } : undefined,
  )
}
