import dayjs from 'dayjs'
import type { PointLogEntry, VideoMemberDetail, VideoSignIn } from '../../../src/api/VideoMemberApi.ts'
import type { Member } from '../../account/data/members.ts'
import { paged, refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { serverTime } from '../../formats.ts'
import { tags } from './data/videos.ts'

export const dayLength = 24 * 3600_000
/** How long before their end points are called "about to expire". */
const warning = 7 * dayLength

export const pointReasons = { recharge: 10, gift: 11, spent: -20, expired: -50 }

interface Account {
  /** Points as they were credited; those that end first stand first, and are spent first. */
  lots: { points: number; until: number }[]
  /** The end of the viewing days. */
  viewsUntil: number
  log: PointLogEntry[]
}

interface Change {
  reason: keyof typeof pointReasons
  remark: string
  at: number
}

const pointsIn = (lots: Account['lots']) => lots.reduce((sum, { points }) => sum + points, 0)

function note({ log }: Account, amount: number, { reason, remark, at }: Change) {
  log.unshift({ reason: pointReasons[reason], amount, remark, created_at: serverTime(at) })
}

/** What members pay recorded classes with: points, which expire, and days on which all of them play. */
export function videoAccounts({ get, now }: Studio) {
  const accounts = new Map<Member, Account>()

  function register(member: Member) {
    if (!accounts.has(member)) accounts.set(member, { lots: [], viewsUntil: 0, log: [] })
  }

  /** As it stands at a moment: what has expired by then is gone. */
  function accountOf(member: Member, at = now()) {
    const account = accounts.get(member) ?? refuse(422, 'MEMBER_NOT_REGISTERED', '会员未注册')
    for (const { points, until } of account.lots) {
      if (points && until <= at) note(account, -points, { reason: 'expired', remark: '点数到期', at: until })
    }
    account.lots = account.lots.filter(({ points, until }) => points && until > at)
    return account
  }

  function balanceOf(member: Member) {
    const { lots, viewsUntil } = accountOf(member)
    return {
      points: pointsIn(lots),
      days_remaining: Math.max(0, Math.ceil((viewsUntil - now()) / dayLength)),
    }
  }

  get('mix/video/member/signin-info', ({ member }): VideoSignIn => {
    register(member)
    return { categories: member.isStaff ? tags.staff.children : [] }
  })

  get('mix/video/member/detail', ({ member }): VideoMemberDetail => ({
    account: balanceOf(member),
    expired_points: pointsIn(accountOf(member).lots.filter(({ until }) => until <= now() + warning)),
  }))

  get('mix/video/member/point/log', ({ member, query }) =>
    paged(accounts.has(member) ? accountOf(member).log : [], { size: 20, ...query }),
  )

  return {
    register,
    balanceOf,

    /** Answers when they expire: with the last of their days. */
    addPoints(member: Member, points: number, days: number, change: Change) {
      const account = accountOf(member, change.at)
      const until = dayjs(change.at).add(days, 'day').endOf('day').valueOf()
      account.lots = [...account.lots, { points, until }].sort((a, b) => a.until - b.until)
      note(account, points, change)
      return until
    },

    /** New days follow those that are left. Answers the end of them all. */
    addDays(member: Member, days: number, at: number) {
      const account = accountOf(member, at)
      account.viewsUntil = Math.max(account.viewsUntil, at) + days * dayLength
      return account.viewsUntil
    },

    spendPoints(member: Member, points: number, remark: string, at: number) {
      const account = accountOf(member, at)
      if (pointsIn(account.lots) < points) refuse(400, 'POINTS_NOT_ENOUGH', '视频点数不足，请先充值')
      let owed = points
      for (const lot of account.lots) {
        const taken = Math.min(owed, lot.points)
        lot.points -= taken
        owed -= taken
      }
      note(account, -points, { reason: 'spent', remark, at })
    },
  }
}
