import type { MeditationAudio } from '../../../src/api/MeditationApi.ts'
import { refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { countText } from '../../formats.ts'
import { soundOf } from '../../media/library.ts'
import { catalogue, type Course } from '../courses/catalogue.ts'
import { audioRows, withdrawnIds } from './data/audios.ts'

export interface Audio {
  course: Course
  card: MeditationAudio
  /** Its name in the video store. */
  source: string
  plays: number
  category: number
  storyCategory?: number
  isOnShow: boolean
}

/** The one set of audios behind all that lists them. Each is a course of the catalogue too. */
export function audios({ use }: Studio) {
  const all = audioRows.map(([id, name, sound, access, plays, category, tagNames, storyCategory]): Audio => {
    const { seconds, cover } = soundOf(sound, id)
    const card = {
      id,
      name,
      preview_cover_url: cover,
      pay_type: access === 'vip' ? 2 : 0,
      course_duration: seconds,
      play_count_text: countText(plays),
      tagNames,
    }
    const course: Course = { id, kind: 3, name, payType: card.pay_type, seconds, lessons: [], card }
    use(catalogue).add(course)
    const isOnShow = !withdrawnIds.includes(id)
    return { course, card, source: `${sound}-${id}`, plays, category, storyCategory, isOnShow }
  })

  const onShow = all.filter(({ isOnShow }) => isOnShow)
  const lookUp = (id: unknown) => onShow.find(({ card }) => card.id === Number(id))

  return {
    all,
    onShow,
    find: (id: unknown) => lookUp(id) ?? refuse(422, 'AUDIO_NOT_FOUND', '该音频已下架'),
    /** In the order of the ids, without what is no audio on show. */
    withIds: (ids: unknown[]) => ids.flatMap((id) => lookUp(id) ?? []),
  }
}
