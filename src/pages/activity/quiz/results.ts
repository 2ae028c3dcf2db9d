import type { AnswerResult, AnswerScore, Question } from '@/api/records/activity-quiz'

export const isMultipleChoice = ({ type }: Question) => Number(type) === 1

export const summaryOf = (score: AnswerScore | undefined) => [score?.total].flat()[0] ?? undefined

export function markOf({ solution, result }: AnswerResult) {
  if (!solution) return 'unanswered'
  return result ? 'right' : 'wrong'
}

/** An appeal proposes one letter, so only a single choice can be disputed. */
export const mayAppeal = ({ question, solution }: AnswerResult) =>
  Boolean(question && !isMultipleChoice(question) && solution !== question.solution)
