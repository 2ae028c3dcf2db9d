import type { CourseCategory } from '../../src/api/HomeApi.ts'
import type { Studio } from '../core.ts'
import { categories } from './data/categories.ts'
import { meditationTree } from './meditation/categories.ts'

/** The categories of the courses to be taken at any time. */
export function courseCategories({ get }: Studio) {
  get('shortvideo/course/category/tree', ({ query }): CourseCategory[] => {
    if (query.type === 'meditation') return meditationTree
    const found = categories[query.type as keyof typeof categories] ?? []
    return found.map(([name, icon], index) => ({ id: index + 1, name, icon: `oss://icon/${icon}.jpg` }))
  })
}
