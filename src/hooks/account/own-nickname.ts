import { toast } from '@/shell'

/** The server's made-up names hold the word 用户. A member who types it is told so, and the answer is false. */
export function isOwnNickname(name: string): boolean {
  const isOwn = !name.includes('用户')
  if (!isOwn) toast('昵称中不能包含‘用户’字样，请重新输入。')
  return isOwn
}
