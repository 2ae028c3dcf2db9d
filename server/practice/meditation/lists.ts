/*
 * Lists audios by category, word or rank, lists the stories, and describes one audio for its
 * player. The lists read the shared arrays of the audios, filter them into new ones and send only
 * the cards. The detail adds what depends on the viewer: whether she collected the audio, what her
 * rights are and which discount applies.
 */
import type { MeditationDetail, MeditationListRequest } from '../../../src/api/MeditationApi.ts'
import type { StoryAudio } from '../../../src/api/MixVideoApi.ts'
import { hms } from '../../../src/utils/time.ts'
import { paged } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { collections } from '../courses/collections.ts'
import { offers } from '../courses/offers.ts'
import { rights } from '../courses/rights.ts'
import { studies } from '../courses/studies.ts'
import { audios, type Audio } from './audios.ts'
import { categoriesBelow } from './categories.ts'

/**
 * The keys are the sort names a request sends. Audios carry no date, so the higher id counts as
 * the newer.
 */
const orders = {
  play_count_sum: (a: Audio, b: Audio) => b.plays - a.plays,
  create_time: (a: Audio, b: Audio) => b.card.id - a.card.id,
}

/** Finding audios by category, word or rank, and one of them as its player needs it. */
export function audioLists({ get, post, use }: Studio) {
  const { all, onShow, find } = use(audios)
  const collected = use(collections)
  const offered = use(offers)

  post<MeditationListRequest>('shortvideo/meditation/list', ({ body }) => {
    const { id, category_id, keyword, sort } = body
    // Conditions that were sent must all hold. Top category 2 admits the categories 21, 22 and 23;
    // an unknown top category has none below it and finds nothing. The filter's new array also
    // keeps the sort below from reordering onShow.
    const found = onShow.filter(
      ({ card, category }) =>
        (!id || categoriesBelow(id).some((below) => below.id === category)) &&
        (!category_id || category === Number(category_id)) &&
        card.name.includes(keyword ?? ''),
    )
    if (sort) found.sort(orders[sort[0]])
    return paged(
      found.map(({ card }) => card),
      body,
    )
  })

  /** This service lists what was taken down too, and leaves it to the app to hide it. */
  get('mix/video/index/audio/list', ({ query }) => {
    // This reads all instead of onShow; an audio taken down gets status 0, the others 1.
    const stories = all
      .filter(({ storyCategory }) => storyCategory === Number(query.category_id))
      .map(({ card, isOnShow }): StoryAudio => ({ ...card, status: Number(isOnShow) }))
    return paged(stories, query)
  })

  get('shortvideo/meditation/detail', ({ viewer, query }): MeditationDetail => {
    // find refuses an audio that was taken down, even though the list of stories still carries it.
    const { card, course, source } = find(query.id)
    // For the length, slice(3) turns a text such as 00:12:30 into 12:30.
    return {
      ...card,
      course_duration_text: hms(course.seconds).slice(3),
      ali_video_id: source,
      is_collect: collected.has(viewer, 3, course.id),
      user_course: use(rights).describe(viewer, course),
      discount_single: offered.describe(course, query.discount_single_id),
    }
  })

  // Kind 3 limits the answer to audios.
  post('shortvideo/meditation/member/lastStudy', ({ member }) => use(studies).lastOf(member, 3))
}
