import { refuse } from '../answers.ts'
import type { Member } from './data/members.ts'

const attempts = 5
const lockTime = 24 * 3600_000

/** Counts mistakes down; the last one locks the account for a day. */
export function checkPassword(member: Member, password: string, now: number) {
  if (member.lockedUntil > now) {
    refuse(400, 'password_limit', '账号已被锁定，请24小时后重试或联系管理员解锁')
  }
  if (!member.password) refuse(400, 'invalid_grant', '用户名或密码错误')
  if (member.password !== password) {
    member.misses += 1
    const left = attempts - member.misses
    if (left > 0) refuse(422, 'invalid_password', `Wrong password, ${left} errors left`)
    member.misses = 0
    member.lockedUntil = now + lockTime
    refuse(400, 'password_limit', '账号已被锁定，请24小时后重试或联系管理员解锁')
  }
  member.misses = 0
}

/** The password that somebody chose. To be asked for before a code is spent on it. */
export function newPassword(password = ''): string {
  if (password.length < 8 || !/[A-Z]/.test(password) || !/[^\w\s]/.test(password)) {
    const text = '密码至少8位，须包含大写字母与特殊符号'
    refuse(422, 'INVALID_PASSWORD', text, { errors: { password: [text] } })
  }
  return password
}

export function setPassword(member: Member, password: string) {
  member.password = password
  member.lockedUntil = 0
}
