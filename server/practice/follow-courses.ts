/*
 * Serves the films to follow at home, their difficulty labels, the series and each demo member's
 * last study. A course has no stored id: its place in followRows plus one is its id, and describe
 * turns a row and its place into the course that is sent. The list and the last studies both go
 * through describe, so a course looks the same in both. Label ids come from labelId, for the
 * answer as well as for the filter.
 */
import type { FollowCourse, FollowSeries } from '../../src/api/FollowCourseApi.ts'
import type { LastStudy } from '../../src/api/HomeApi.ts'
import { paged } from '../answers.ts'
import type { Studio } from '../core.ts'
import { difficulties, followRows, seriesRows } from './data/follow-courses.ts'
import { countText } from '../formats.ts'
import { members } from '../account/members.ts'

/** Ids of the difficulty labels; courses are found by them. */
const labelId = (difficulty: number) => 101 + difficulty

/** Films of a class to be followed at home, and their series. */
export function followCourses(studio: Studio) {
  const { get, post, day } = studio
  const { demo } = studio.use(members)

  const describe = (
    [name, level, minutes, vip, plays, age, tags]: (typeof followRows)[number],
    index: number,
  ) =>
    ({
      id: index + 1,
      course_type: 1,
      name,
      preview_cover_url: `oss://stalking/${index + 1}.jpg`,
      pay_type: vip ? 2 : 0,
      difficulty: difficulties[level],
      course_duration: minutes * 60,
      tagNames: tags,
      create_time: day(-age, '10:00'),
      play_count_text: countText(plays),
    }) satisfies FollowCourse

  get('shortvideo/follow-course/list', ({ query }) => {
    const { sort, tag, pay_type, start_time = '', keyword = '', is_avatars } = query
    // A tag of "101,103" finds courses that have either difficulty, 入门 or 进阶.
    const labels = tag?.split(',')
    // The row stays beside its course because the filter needs the level as a number and the sort
    // needs the plain play count, while the course holds only texts for them. A pay_type of "0" is
    // a non-empty text, so it does filter for free courses.
    const found = followRows
      .map((row, index) => ({ row, course: describe(row, index) }))
      .filter(
        ({ row: [, level], course }) =>
          (!labels || labels.includes(String(labelId(level)))) &&
          (!pay_type || course.pay_type === Number(pay_type)) &&
          course.create_time >= start_time &&
          course.name.includes(keyword),
      )
    // Other values of sort leave the order of the table. Sorting in place is harmless to
    // followRows, as found is a new array.
    if (sort === 'play_count_sum') found.sort((a, b) => b.row[4] - a.row[4])
    return paged(
      found.map(({ course }) => (is_avatars ? { ...course, avatars: practisers(course.id) } : course)),
      query,
    )
  })

  get('shortvideo/label-group/key', () => ({
    name: '难度',
    values: difficulties.map((name, index) => ({ id: labelId(index), name })),
  }))

  get('shortvideo/serial-course/list', ({ query }) =>
    paged<FollowSeries>(
      seriesRows.map(([name, course_count], index) => ({
        id: index + 1,
        name,
        introduction_url: `oss://course/series-${index + 3}.jpg`,
        course_count,
      })),
      query,
    ),
  )

  /** Where the demo's members stopped: the first in the middle, the second at the end. */
  const studied = new Map([
    [demo.plain, [{ index: 3, study_state: 0, study_time: 725 }]],
    [demo.vip, [{ index: 6, study_state: 0, study_time: 1268 }]],
    [demo.coach, [{ index: 10, study_state: 1, study_time: 1680 }]],
  ])
  // The index only finds the row and is taken out before sending. Index 10 lasts 28 minutes, so
  // its study_time of 1680 seconds is the full length.
  post('shortvideo/follow-course/member/lastStudy', ({ member }): (FollowCourse & LastStudy)[] =>
    (studied.get(member) ?? []).map(({ index, ...study }) => ({
      ...describe(followRows[index]!, index),
      ...study,
    })),
  )
}

/**
 * Course 1 gets the pictures 3 to 5 and course 2 gets 6 to 8, so no two courses share one.
 */
const practisers = (id: number) => [0, 1, 2].map((number) => `oss://avatar/${id * 3 + number}.jpg`)
