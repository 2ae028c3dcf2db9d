/*
 * Builds the two-level tree of audio categories once from its rows and serves it, with the story
 * categories beside it. Other code finds the children of a top category through categoriesBelow.
 */
import type { CourseCategory } from '../../../src/api/HomeApi.ts'
import { paged } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { storyCategories, topCategoryRows } from './data/categories.ts'

export const meditationTree: CourseCategory[] = topCategoryRows.map((row, index) => {
  const id = index + 1
  const icon = `oss://icon/${row.icon}.jpg`
  // The first child of category 2 gets id 21. An eleventh would get 31, the id of category 3's
  // first child.
  const children = row.below.map((name, place) => ({ id: id * 10 + place + 1, name, icon }))
  return { id, name: row.name, icon, children }
})

/**
 * An unknown id gives an empty list, not a refusal.
 */
export const categoriesBelow = (topId: unknown) =>
  meditationTree.find(({ id }) => id === Number(topId))?.children ?? []

/** The categories of the audios in two levels, and those of the stories. */
export function meditationCategories({ get }: Studio) {
  get('shortvideo/meditation-cateogry/list', ({ query }) =>
    query.level === '2' ? categoriesBelow(query.id) : paged(meditationTree, query),
  )

  get('mix/video/index/category/list', ({ query }) =>
    query.tag === 'happiness_wisdom' ? storyCategories : meditationTree,
  )
}
