/*
 * Runs a quiz in rounds, kept on the registration as an array in which index plus one is the
 * round's number. Dealing questions changes nothing; the first answer handled creates the round,
 * and further ones fill its `given` map by question id. Results and summaries are worked out from
 * that map each time they are described, so no score is stored.
 */
import type { AnswerResult, AnswerRoundSummary } from '../../../src/api/records/activity-quiz.ts'
import { refuse } from '../../answers.ts'
import { serverTime } from '../../formats.ts'
import { questionsOf } from '../data/questions.ts'
import { minute, type StepOf } from '../plan.ts'
import type { Registration, Round } from '../registration.ts'
import type { StepRules, Visit } from './rules.ts'

const pointsEach = 20
/** A round that was left in the middle is over after this long. */
const longestRound = 10 * minute

/**
 * An unanswered question counts as wrong, with an empty solution. Question 3 of round 2 gets the
 * id 203, which stays unique while question ids are below 100.
 */
export const resultsOf = ({ given }: Round, round: number): AnswerResult[] =>
  questionsOf(round).map((question) => ({
    id: round * 100 + question.id,
    question_id: question.id,
    round,
    solution: given.get(question.id)?.solution ?? '',
    result: given.get(question.id)?.solution === question.solution,
    question,
  }))

export const summariesOf = ({ rounds }: Registration) =>
  rounds.map((played, index) => {
    const results = resultsOf(played, index + 1)
    const right = results.filter(({ result }) => result).length
    const seconds = [...played.given.values()].reduce((sum, given) => sum + given.seconds, 0)
    return {
      round: index + 1,
      time: serverTime(played.startedAt),
      duration: new Date(seconds * 1000).toISOString().slice(11, 19),
      score: right * pointsEach,
      result: right,
      num: results.length,
    } satisfies AnswerRoundSummary
  })

/** The questions of the next round, without their solutions. A round counts from its first answer. */
export function dealRound({ step, registration }: Visit<StepOf<'answer'>>) {
  const round = registration.rounds.length + 1
  if (round > step.rounds) refuse(400, 'NO_ROUNDS', '答题次数已用完')
  return questionsOf(round).map(({ id, title, type, options }) => ({ id, title, type, options, round }))
}

export const quiz: StepRules<'answer'> = {
  endsAt({ step, registration }) {
    const last = registration.rounds[step.rounds - 1]
    // Nothing until the last allowed round has begun. Then the answer to its final question ends
    // the step, even if earlier questions were skipped; without that answer, the time limit does.
    return last && (last.given.get(questionsOf(step.rounds).at(-1)!.id)?.at ?? last.startedAt + longestRound)
  },
  describe: ({ step, registration }) => ({
    answer_set: { answering_num: step.rounds, answering_timeout: step.seconds },
    answers: registration.rounds.length ? summariesOf(registration) : undefined,
  }),
  handle({ step, registration: { rounds }, now }, body) {
    const round = Number(body.round)
    const question = questionsOf(round).find(({ id }) => id === body.question_id)
    // With one round played, 1 and 2 pass but 3 doesn't, so the assignment below never leaves a
    // hole in `rounds`.
    const isOpen = round <= step.rounds && [rounds.length, rounds.length + 1].includes(round)
    if (!question || !isOpen) refuse(400, 'ROUND_OVER', '本轮答题已结束')

    const { given } = (rounds[round - 1] ??= { startedAt: now, given: new Map() })
    // The solutions can be looked up meanwhile, so the first answer stands.
    if (given.has(question.id)) return
    // With 60 seconds allowed, 95 is kept as 60, and a negative or unreadable duration as 0.
    const seconds = Math.min(Math.max(Number(body.duration) || 0, 0), step.seconds)
    given.set(question.id, { solution: String(body.solution ?? ''), seconds, at: now })
  },
}
