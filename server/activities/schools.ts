/*
 * Serves the choices of a form in which a school's id leads to its grades and a grade's id to its
 * classes.
 */
import { paged } from '../answers.ts'
import type { Studio } from '../core.ts'
import { classesOf, gradesOf, schools as all } from './data/schools.ts'

/** What the sign-up forms of campus activities choose from. */
export function schools({ get }: Studio) {
  get('sub/school/list', ({ query }) => {
    // Either parameter filters by part of the name; with neither, every school matches.
    const found = all.filter(({ name }) => name.includes(query.name ?? query.match ?? ''))
    return paged(found, { page: query.page, size: 15 })
  })
  get('sub/grade/list', ({ query }) => gradesOf(Number(query.school_id)))
  get('sub/class/list', ({ query }) => classesOf(Number(query.grade_id)))
}
