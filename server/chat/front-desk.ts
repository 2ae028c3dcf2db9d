import { $TIM } from '../../src/platform/chat/constants.ts'
import type { Content } from '../../src/platform/chat/records.ts'
import type { Studio } from '../core.ts'
import { deskProfile, otherAnswer, topics, welcome } from './data/front-desk.ts'
import { threads } from './threads.ts'
import { users } from './users.ts'

const { MSG_TEXT } = $TIM.TYPES
const { userID: deskID } = deskProfile

/** How long the desk seems to read and type, in ms. */
const thinking = 700

/** The studio's service. It greets every member and answers by itself, so that one person alone sees chat live. */
export function frontDesk(studio: Studio) {
  const talk = studio.use(threads)
  studio.use(users).set(deskProfile)

  const say = (userID: string, text: string) =>
    talk.post(talk.between(deskID, userID), deskID, { type: MSG_TEXT, payload: { text } })

  function answer(userID: string, { type, payload }: Content) {
    const thread = talk.between(deskID, userID)
    talk.markRead(thread, thread.seats.get(deskID)!)
    const topic = type === MSG_TEXT && topics.find(({ words }) => words.test(payload.text))
    say(userID, topic ? topic.answer : otherAnswer)
  }

  return {
    greet(userID: string) {
      if (!talk.between(deskID, userID).entries.length) say(userID, welcome)
    },
    overhear(to: string, from: string, content: Content) {
      if (to === deskID) setTimeout(answer, thinking, from, content)
    },
  }
}
