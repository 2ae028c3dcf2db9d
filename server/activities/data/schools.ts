/*
 * Makes up schools, grades and classes whose ids contain their parent's, so children can be
 * computed from an id without a stored tree.
 */
import type { SchoolUnit } from '../../../src/api/records/activity-forms.ts'

const places = ['江湾', '临港', '钱塘', '西溪', '云栖', '南屏']
const kinds = ['大学', '师范学院', '体育学院', '艺术学院']

export const schools: SchoolUnit[] = places
  .flatMap((place) => kinds.map((kind) => place + kind))
  .map((name, index) => ({ id: index + 1, name }))

/**
 * School 3 has grades 301 to 304, and grade 301 has classes 30101 to 30103, so ids of different
 * levels don't meet.
 */
const unitsBelow = (parent: number, names: string[]) =>
  names.map((name, index): SchoolUnit => ({ id: parent * 100 + index + 1, name }))

export const gradesOf = (schoolId: number) => unitsBelow(schoolId, ['大一', '大二', '大三', '大四'])
export const classesOf = (gradeId: number) => unitsBelow(gradeId, ['一班', '二班', '三班'])

/**
 * Searches all three levels; an unknown id gives undefined.
 */
export function schoolUnitName(id: number) {
  const grades = schools.flatMap((school) => gradesOf(school.id))
  const all = [...schools, ...grades, ...grades.flatMap((grade) => classesOf(grade.id))]
  return all.find((unit) => unit.id === id)?.name
}
