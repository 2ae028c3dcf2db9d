/*
 * Turns a named reason into a thrown `ChatRefusal` with a code and a text, which the socket's
 * answering code sends back as the reply.
 */
import { refusalCodes } from '../../src/platform/chat/codes.ts'

const refusals = {
  badInput: [2500, '消息内容不正确'],
  badSignature: [70013, '签名与用户不符'],
  noUser: [20003, '用户不存在'],
  noMessage: [20022, '消息不存在'],
  noGroup: [10010, '群组不存在'],
  notInGroup: [10007, '您不在该群中'],
  noRight: [10007, '您没有权限管理该群'],
  closedGroup: [10015, '该群禁止加入'],
  muted: [10017, '您已被禁言'],
  removesOneself: [refusalCodes.removesOneself, '不能删除自己'],
  tooOldToRevoke: [refusalCodes.tooOldToRevoke, '消息已超过撤回时限'],
} as const

export class ChatRefusal extends Error {
  constructor(
    public code: number,
    message: string,
  ) {
    super(message)
  }
}

/**
 * Returning `never` lets callers write `value ?? deny(...)` and go on with a value that is surely
 * there.
 */
export function deny(reason: keyof typeof refusals): never {
  const [code, message] = refusals[reason]
  throw new ChatRefusal(code, message)
}
