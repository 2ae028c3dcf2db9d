import { refuse } from './answers.ts'
import type { Studio } from './core.ts'
import type { DemoName } from './data/members.ts'
import { members } from './members.ts'
import { sessions } from './sessions.ts'

/** Demo only: logs in as one of the demo's members without asking for anything. */
export function demo(studio: Studio) {
  const people = studio.use(members)
  const session = studio.use(sessions)

  studio.post<{ as: DemoName }>('demo/login', ({ body }) => {
    const member = body.as && people.demo[body.as]
    return session.start(member ?? refuse(404, 'UNKNOWN_MEMBER', `没有这个演示会员：${body.as}`))
  })
}
