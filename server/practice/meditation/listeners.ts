/*
 * Shapes a member's collected audios, listening history and comments into the form of the recorded
 * classes. The collections, studies and comments hold entries for courses of other kinds too, and
 * each path here passes the course ids through withIds, which keeps only audios on show. Comments
 * are served by two routes, while the collection and the history are returned as functions for
 * other areas to call.
 */
import type { AudioCollection, AudioHistory, MixAudio, OwnComment } from '../../../src/api/MixVideoApi.ts'
import type { Member } from '../../account/data/members.ts'
import { paged } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { serverTime } from '../../formats.ts'
import { collections } from '../courses/collections.ts'
import { comments, type Comment } from '../courses/comments.ts'
import { studies } from '../courses/studies.ts'
import { audios, type Audio } from './audios.ts'

/** The `type` with which the lists of the recorded classes are asked for audios instead. */
export const audioType = '2'

const asMixAudio = ({ card, plays }: Audio): MixAudio => ({
  id: card.id,
  title: card.name,
  image: card.preview_cover_url,
  play_count: plays,
  data: { duration: card.course_duration, cover: card.preview_cover_url },
})

/** What a member has collected, heard and written, in the form of the service of the recorded classes. */
export function listeners({ get, use, day }: Studio) {
  const { withIds } = use(audios)
  const collected = use(collections)
  const studied = use(studies)
  const written = use(comments).all

  // An audio is a story if it has a storyCategory, so the two groups together make up all.
  function collectionOf(member: Member): AudioCollection {
    const own = withIds(collected.idsOf(member, 3))
    return {
      all: own.map(asMixAudio),
      meditation: own.filter(({ storyCategory }) => !storyCategory).map(asMixAudio),
      happiness_wisdom: own.filter(({ storyCategory }) => storyCategory).map(asMixAudio),
    }
  }

  /** Each audio once, under the day on which it was last heard. */
  function historyOf(member: Member): AudioHistory {
    // The order matters: the loop below keeps the first date it meets for an audio, which is the
    // last one only when the latest studies come first.
    const latestFirst = studied.of(member).sort((a, b) => b.startedAt - a.startedAt)
    const lastDays = new Map<number, string>()
    for (const { enrolment, startedAt } of latestFirst) {
      const { id } = enrolment.course
      if (!lastDays.has(id)) lastDays.set(id, serverTime(startedAt).slice(0, 10))
    }
    // A map keeps the order of insertion, so each group stays sorted from the latest to the
    // earliest.
    const heardOn = (isInGroup: (date: string) => boolean) =>
      withIds([...lastDays.keys()])
        .filter(({ card }) => isInGroup(lastDays.get(card.id)!))
        .map((audio) => ({ video_info: asMixAudio(audio) }))
    // The dates are texts with the year first, so comparing them as texts compares the days. Seven
    // days ago still belongs to the week, eight days ago is earlier.
    return {
      today: heardOn((date) => date === day(0)),
      week: heardOn((date) => date < day(0) && date >= day(-7)),
      earlier: heardOn((date) => date < day(-7)),
    }
  }

  // A comment that is no reply has no pid, finds nothing and gives undefined.
  const answeredBy = ({ pid }: Comment) => written.find(({ id }) => id === pid)

  /** Those on audios, the latest first. */
  const entriesOf = (some: Comment[]): OwnComment[] =>
    some
      .sort((a, b) => b.at - a.at)
      .flatMap((comment) => {
        const answered = answeredBy(comment)
        // withIds gives one audio or none, so a comment on another kind of course, or on an audio
        // taken down, drops out of the list.
        return withIds([comment.courseId]).map((audio) => ({
          id: comment.id,
          content: comment.content,
          updated_at: serverTime(comment.at),
          video: asMixAudio(audio),
          comment: answered && { content: answered.content },
        }))
      })

  // The filter hands entriesOf an array of its own, which it sorts in place; given written itself,
  // it would reorder the comments for all who share them.
  get('mix/video/member/comment/list', ({ member, query }) =>
    paged(entriesOf(written.filter(({ author }) => author === member)), query),
  )

  // Here the member is the author of the comment that was answered, not of the reply.
  get('mix/video/member/comment/replies', ({ member, query }) =>
    paged(entriesOf(written.filter((reply) => answeredBy(reply)?.author === member)), query),
  )

  return { collectionOf, historyOf }
}
