/*
 * Answers the category trees by type, and the courses of one category grouped by its
 * sub-categories. Both sides count categories by their position in the rows, so the id from a tree
 * finds its row again.
 */
import type { CourseCategory } from '../../src/api/HomeApi.ts'
import type { Studio } from '../core.ts'
import { catalogue } from './courses/catalogue.ts'
import { hasLabels } from './courses/labels.ts'
import { followCategories, systemCategories, type CategoryRow } from './data/categories.ts'
import { meditationTree } from './meditation/categories.ts'

/**
 * The id is the position plus one; moving a row changes the ids of those behind it.
 */
const treeOf = (rows: CategoryRow[]): CourseCategory[] =>
  rows.map(([name, icon], index) => ({ id: index + 1, name, icon: `oss://icon/${icon}.jpg` }))

const trees: Record<string, CourseCategory[]> = {
  follow_course: treeOf(followCategories),
  course: treeOf(systemCategories),
  meditation: meditationTree,
}

/** The categories of the courses to be taken at any time. */
export function courseCategories({ get, post, use }: Studio) {
  const { find } = use(catalogue)
  // The id comes after the spread, so it holds whatever the card says.
  const cardOf = (id: number) => ({ ...find(id).card, id })

  get('shortvideo/course/category/tree', ({ query }) => trees[query.type ?? ''] ?? [])

  /** A sub-category is answered even when the labels leave none of its courses. */
  post('shortvideo/course/category-course-list', ({ body }) => {
    const rows = Number(body.course_type) === 1 ? followCategories : systemCategories
    // Id 1 reads row 0. An id without a row falls back to an empty one, and the answer is then an
    // empty list.
    const [, , sections = {}] = rows[Number(body.id) - 1] ?? []
    return Object.entries(sections).map(([name, ids]) => ({
      name,
      courses: ids.map(cardOf).filter((card) => hasLabels(card, body.tag)),
    }))
  })
}
