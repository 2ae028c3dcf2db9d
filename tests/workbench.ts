import { vi } from 'vitest'
import { storage } from '@/shell'
import { notices } from '@/shell/notices'
import { enterAs } from '@/ums/demo'
import { refusal, useLine } from './line'

/** The demo's coach in the workbench of her first organisation, on a line that a test can listen to. */
export async function atWork() {
  const line = useLine()
  await enterAs('coach')
  storage.set('coach_org_id', 1)
  return Object.assign(line, {
    /** The calls whose path ends so. */
    sent: (ending: string) => line.calls.filter(({ path }) => path.endsWith(ending)),
    refuse(ending: string) {
      line.trouble = ({ path }) => (path.endsWith(ending) ? refusal(400) : undefined)
    },
  })
}

/** Says yes to the question that an action asks, and waits for its end. */
export async function agreeTo<T>(action: Promise<T> | T) {
  const question = await vi.waitUntil(() => notices.dialogs[0])
  question.answer(true)
  return action
}
