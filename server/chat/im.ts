/*
 * Joins the chat's parts to the outside: questions from the socket, a route for signatures and one
 * for files. A question arrives through `answerWith`, is looked up by name in the single table
 * `answers` and gets a reply with the same `id`. The table is put together from the login and
 * profile answers here and those for messages and groups. Whatever a handler throws becomes a
 * coded reply.
 */
import type { Question, Reply } from '../../src/platform/chat/browser/wire.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { files } from '../media/files.ts'
import { socket } from '../socket.ts'
import type { Answers } from './answers.ts'
import { fileAddress, text } from './content.ts'
import { frontDesk } from './front-desk.ts'
import { groupAnswers } from './group-answers.ts'
import { messageAnswers } from './message-answers.ts'
import { news } from './news.ts'
import { ChatRefusal, deny } from './refusals.ts'
import { threads } from './threads.ts'
import { users } from './users.ts'

/** The chat service: it signs members in, takes their files, and answers their questions on the socket. */
export function im(studio: Studio) {
  const { get, post } = studio
  const { sign, signer } = studio.use(socket)
  const people = studio.use(users)
  const desk = studio.use(frontDesk)
  const { tellList } = studio.use(threads)
  const { answerWith, since, tell, tellIfThere } = studio.use(news)

  const answers: Answers = {
    login(given, from) {
      // The claimed id must be the one that the socket connection belongs to.
      if (given.userID !== from) deny('badSignature')
      desk.greet(from)
      // After the answer: a phone that is back needs the list as it is now, not each change of it.
      queueMicrotask(() => tellList(from))
      return { profile: people.need(from), ...since(from, given.since) }
    },
    ping: () => null,

    getMyProfile: (_, from) => people.need(from),
    // Unknown ids are left out of the result, so it can be shorter than the list asked for.
    getUserProfile: ({ userIDList }) => userIDList.flatMap((userID) => people.find(userID) ?? []),
    updateMyProfile({ nick, avatar }, from) {
      const profile = { userID: from, nick: text(nick, 100), avatar: fileAddress(avatar) }
      people.set(profile)
      tell(from, 'PROFILE_UPDATED', [profile])
      return profile
    },

    ...messageAnswers(studio),
    ...groupAnswers(studio),
  }

  answerWith((question, from): Reply => {
    const { id, what, given } = question as Question
    try {
      // Only the table's own keys count, so an inherited name such as `toString` is refused as bad
      // input.
      if (!Object.hasOwn(answers, what)) deny('badInput')
      // The call isn't awaited: the `catch` below sees only what a handler throws synchronously.
      return { id, code: 0, data: answers[what](given as never, from) }
    } catch (error) {
      // Refusals are expected and carry their own code and text. Anything else is reported, and
      // the member gets only a general message.
      if (error instanceof ChatRefusal) return { id, code: error.code, message: error.message }
      studio.report(error)
      return { id, code: 500, message: '服务器开小差了' }
    }
  })

  get('im/user-sig', ({ member, token }) => member && { user_sig: sign(token) })

  post('im/file', async ({ token, request }) => {
    // The uploader is found from the token's signature, and the file is kept under that member's
    // id.
    const member = signer(token) ?? refuse(401, 'UNAUTHORIZED', '请先登录')
    const file = (await request.formData()).get('file')
    if (!(file instanceof File)) refuse(422, 'NO_FILE', '请选择文件')
    return studio.use(files).keep(file, `chat/${member.id}`)
  })

  /** Demo only: the member logs in on another phone. */
  post('demo/other-phone', ({ member }) => tellIfThere(String(member.id), 'KICKED_OUT', () => undefined))
}
