/*
 * Builds the labels for filtering courses from the difficulties and the rows of label data, and
 * gives each label its own test. The routes send the groups without those tests; `hasLabels`
 * applies them to a course by the ids in a request.
 */
import type { LabelGroup } from '../../../src/api/records/labels.ts'
import type { Studio } from '../../core.ts'
import { difficulties } from './data/follow-courses.ts'
import { labelRows } from './data/labels.ts'

interface Labelled {
  id: number
  difficulty?: string
}

const difficulty = {
  name: '难度',
  values: difficulties.map((name, level) => ({
    id: 101 + level,
    name,
    fits: (course: Labelled) => course.difficulty === name,
  })),
}

/**
 * Ids here start at 201, as the difficulties begin at 101: the second label of the first group is
 * 100 * 2 + 1 + 1 = 202. A group has room for 100 labels before it runs into the next.
 */
const groups = [
  difficulty,
  ...Object.entries(labelRows).map(([group, labels], number) => ({
    name: group,
    values: Object.entries(labels).map(([name, courseIds], index) => ({
      id: 100 * (number + 2) + index + 1,
      name,
      fits: (course: Labelled) => courseIds.includes(course.id),
    })),
  })),
]
const all = groups.flatMap(({ values }) => values)

/** `tag` joins the ids of labels with commas; a course has to wear them all. */
export function hasLabels(course: Labelled, tag: unknown): boolean {
  // Without a tag the list is empty and `every` lets the course pass; an id that no label has lets
  // none pass.
  const wanted = tag ? String(tag).split(',') : []
  return wanted.every((id) => all.find((label) => label.id === Number(id))?.fits(course))
}

const describe = ({ name, values }: LabelGroup): LabelGroup => ({
  name,
  values: values.map(({ id, name }) => ({ id, name })),
})

/** What lists of courses can be narrowed by. */
export function labels({ get, post }: Studio) {
  get('shortvideo/label-group/key', () => describe(difficulty))
  post('shortvideo/label-group/list', () => groups.map(describe))
}
