import { networkType } from '@/shell/http'
import { ServiceError } from '../../service'
import type { ImAnswer } from '../client'
import { openLine } from '../line'
import type { UserProfile } from '../records'
import { signedOut } from './signed-out'
import type { News, Question, Questions, Reply } from './wire'

/** How long a question waits for its answer, lost lines included, in ms. */
export const patience = 10_000
/** A line can die without a sign: it is asked this often whether it lives. */
const pulse = 25_000
/** The login begins every line, and has this id. */
const greeting = 0

interface Waiting {
  question: Question
  settle(outcome: Reply | ServiceError): void
}

export type Session = ReturnType<typeof openSession>

/**
 * One member's stay in chat. It outlasts lost lines: each new one begins with the news that was missed, and then
 * asks again, in their order, the questions that are still open.
 */
export function openSession(userID: string, userSig: string, hear: (news: News) => void) {
  const waiting = new Map<number, Waiting>()
  let lastId = greeting
  let lastNews: number | undefined
  let state: 'dialling' | 'ready' | 'over' = 'dialling'

  const line = openLine<Reply | News>('im', userSig, {
    onOpen: () => line.send({ id: greeting, what: 'login', given: { userID, since: lastNews } }),
    onData(arrival) {
      if ('event' in arrival) {
        // What comes before the login's answer stands in that answer too.
        if (state === 'ready') takeNews(arrival)
      } else if (arrival.id === greeting) resume(arrival)
      else waiting.get(arrival.id)?.settle(arrival)
    },
    onLost({ isRefused }) {
      if (isRefused) end(new ServiceError(70001, '聊天登录已失效，请重新登录'))
      else state = 'dialling'
    },
  })

  function takeNews(news: News) {
    lastNews = news.number ?? lastNews
    hear(news)
  }

  function resume({ code, message = '', data }: Reply) {
    if (code) return end(new ServiceError(code, message))
    const { profile, missed, number } = data as Questions['login']['answer']
    const isBack = session.hasLoggedIn()
    session.profile = profile
    lastNews = number
    state = 'ready'
    waiting.forEach(({ question }) => line.send(question))
    missed.forEach(hear)
    if (isBack) hear({ event: 'SDK_READY', data: undefined })
  }

  function ask<What extends keyof Questions>(what: What, given: Questions[What]['given']) {
    return new Promise<ImAnswer<Questions[What]['answer']>>((resolve, reject) => {
      if (state === 'over') throw signedOut()
      if (networkType() === 'none') throw new ServiceError('offline', '网络不可用')

      const question = { id: ++lastId, what, given }
      const wasSent = state === 'ready' && line.send(question)
      const timer = setTimeout(() => {
        settle(new ServiceError('timeout', '聊天服务连接超时'))
        if (wasSent && state === 'ready') line.redial()
      }, patience)

      function settle(outcome: Reply | ServiceError) {
        clearTimeout(timer)
        waiting.delete(question.id)
        if (outcome instanceof ServiceError) reject(outcome)
        else if (outcome.code) reject(new ServiceError(outcome.code, outcome.message ?? ''))
        else resolve({ code: 0, data: outcome.data as Questions[What]['answer'] })
      }
      waiting.set(question.id, { question, settle })
    })
  }

  const heart = setInterval(() => ask('ping', undefined).catch(() => undefined), pulse)

  function end(reason = signedOut()) {
    state = 'over'
    clearInterval(heart)
    line.close()
    waiting.forEach(({ settle }) => settle(reason))
  }

  const session = {
    userSig,
    profile: { userID, nick: '', avatar: '' } as UserProfile,
    isOver: () => state === 'over',
    hasLoggedIn: () => lastNews !== undefined,
    ask,
    end,
  }
  return session
}
