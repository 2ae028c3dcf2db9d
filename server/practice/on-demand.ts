/*
 * Answers two routes from fixed data: a page of system courses whose names contain a keyword, and
 * the categories of one kind of course. Neither handler changes the data.
 */
import type { CourseCategory } from '../../src/api/HomeApi.ts'
import type { ShortVideoCourse } from '../../src/api/ShortVideoApi.ts'
import { paged } from '../answers.ts'
import type { Studio } from '../core.ts'
import { categories } from './data/categories.ts'
import { systemRows } from './data/on-demand.ts'

/** Courses to be taken at any time: system courses, and the categories of them all. */
export function onDemand({ get, post }: Studio) {
  // Ids come from the row's place before the filter runs, so a course keeps its id under every
  // keyword. The first row gets id 1 and cover system-2.jpg.
  post<{ keyword: string; page: number; size: number }>('shortvideo/course/list', ({ body }) =>
    paged<ShortVideoCourse>(
      systemRows
        .map(([name, node_total, difficulty, free], index) => ({
          id: index + 1,
          name,
          cover_url: `oss://course/system-${index + 2}.jpg`,
          pay_type: free ? 0 : 1,
          difficulty,
          node_total,
        }))
        .filter(({ name }) => name.includes(body.keyword ?? '')),
      body,
    ),
  )

  get('shortvideo/course/category/tree', ({ query }): CourseCategory[] => {
    // A missing or unknown type gives an empty list.
    const found = categories[query.type as keyof typeof categories] ?? []
    return found.map(([name, icon], index) => ({ id: index + 1, name, icon: `oss://icon/${icon}.jpg` }))
  })
}
