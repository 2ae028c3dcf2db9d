import { meditationApi } from '@/api/MeditationApi'
import type { Id } from '@/api/types'
import { useStudy, type StudyOptions } from '@/hooks/study/use-study'
import { studyApi } from '@/hooks/study/use-study-session'

const listeningApi = {
  ...studyApi,
  open: meditationApi.addListening,
  leave: meditationApi.leave,
  leavePractice: meditationApi.leaves,
}

export interface ListeningOptions extends Pick<StudyOptions, 'now' | 'onScore' | 'onLeft'> {
  /** As the page's address has it, which is how a study is left. */
  audioId: Id
  /** As the audio's record has it, which is how one is found and opened. */
  recordId?: () => Id | undefined
  api?: typeof listeningApi
  onOpened?: () => void
}

/** The studies of a sound: one for each time through the track. */
export function useListening(
  playback: { isPlaying: boolean },
  { audioId, recordId, api = listeningApi, onOpened, ...options }: ListeningOptions,
) {
  /** For a stashed study, or the opening of one. Another that opens meanwhile would take its place. */
  let question: Promise<unknown> | undefined

  const study = useStudy({
    ...options,
    withoutKey: ['upload'],
    api: {
      ...api,
      create: ({ course_id }) => api.open({ course_id, is_study: true }),
      upload: ({ study_key, ...totals }) => api.upload({ ...totals, study_key: study_key || undefined }),
      leave: ({ practice_id, study_key, time, schedule_time, is_settle }) =>
        api.leave({ course_id: audioId, practice_id, study_key, time, schedule_time, is_settle }),
      leavePractice() {
        // With the loop on, the next study opens first.
        if (playback.isPlaying) void open()
        return api.leavePractice({ course_id: audioId })
      },
    },
  })

  /** Undefined when another question has been asked since. */
  async function answerTo<Answer>(asked: Promise<Answer>) {
    question = asked
    const answer = await asked
    if (question !== asked) return
    question = undefined
    return answer
  }

  async function open() {
    if (question || study.isOpen()) return
    if (await answerTo(study.create())) onOpened?.()
  }

  /** Takes up the study that was stashed today, and answers where it stopped. */
  async function resume() {
    study.prepare({ course_id: recordId?.() ?? audioId })
    const stash = await answerTo(study.resume())
    if (stash && playback.isPlaying) void open()
    return typeof stash === 'object' ? stash.position : 0
  }

  async function leave() {
    if ((await study.leave()) !== 'failed' || !playback.isPlaying) return
    // The server has refused: it knows what is still open.
    void resume()
    study.onPlay()
  }

  return {
    ...study,
    resume,
    /** The member wants to hear. */
    begin: () => void (study.isOver() ? leave() : open()),
    /** The track has reached its end. */
    finish(position: number) {
      if (!study.isOpen()) return
      study.finish(position)
      void leave()
    },
  }
}
