import { onTestFinished } from 'vitest'
import { replaceTransport } from '@/shell/http'
import { useStudio } from './studio'

export interface Call {
  /** Below /api/, without the query. */
  path: string
  query: string
  authorization?: string
  body: Record<string, unknown>
}

type Answer = Response | Error | undefined | void
/** Answers in the studio's stead or fails, at once or later; nothing lets the call through. */
type Trouble = (call: Call) => Answer | Promise<Answer>

/** A studio at the end of a line that a test can listen to and disturb. */
export function useLine(...options: Parameters<typeof useStudio>) {
  const studio = useStudio(...options)
  const line = {
    studio,
    calls: [] as Call[],
    trouble: (() => {}) as Trouble,
    /** Some calls wait until the function that comes back is called. */
    holdBack(isSlow: (call: Call) => boolean) {
      let letGo = () => {}
      const held = new Promise<void>((resolve) => (letGo = resolve))
      line.trouble = (call) => (isSlow(call) ? held : undefined)
      return letGo
    },
    async send(url: string, init: RequestInit): Promise<Response> {
      const [path = '', query = ''] = url.split('/api/')[1]!.split('?')
      const { Authorization: authorization } = init.headers as Record<string, string>
      const call = { path, query, authorization, body: JSON.parse(String(init.body ?? '{}')) }
      line.calls.push(call)
      const answer = await line.trouble(call)
      if (answer instanceof Error) throw answer
      return answer ?? studio.app.request(url, init)
    },
  }
  onTestFinished(replaceTransport(line.send))
  return line
}

export const isRefresh = ({ body }: Call) => body.grant_type === 'refresh_token'

export const refusal = (status: number, code = '', message = '不行') =>
  Response.json({ code, message }, { status })
