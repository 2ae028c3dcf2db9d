/*
 * Gathers the sections of one tab, each with its own request, so that one can fail or come late
 * without holding up the others. The courses by difficulty depend on the labels: these load first,
 * then the chosen index picks the filter. The last study is offered but left out of the common
 * load, so the caller has to run it.
 */
import { computed, reactive, ref } from 'vue'
import { listOf } from '@/api/answers'
import { followCourseApi } from '@/api/FollowCourseApi'
import { homeApi } from '@/api/HomeApi'
import { difficultyFilter, difficultyNames } from '@/api/records/labels'
import { useLatest } from '@/hooks/asking/use-latest'
import { formatTime } from '@/utils/time'

/**
 * Six days back plus today make seven calendar days: on the 10th the list starts from the 4th.
 */
const newFor = 6 * 86_400_000

/** The sections of the follow-along tab. */
export function useFollowCourses() {
  const banners = useLatest(async () => (await homeApi.getBannerStalkList()).content ?? [])
  const categories = useLatest(async () => listOf(await homeApi.videoTree({ type: 'follow_course' })))
  const lastStudy = useLatest(async () => listOf(await homeApi.followlast()))
  const newCourses = useLatest(async () =>
    listOf(
      await followCourseApi.getkeepUPCourse({
        page: 1,
        size: 3,
        start_time: formatTime(Date.now() - newFor),
      }),
    ),
  )
  const series = useLatest(async () =>
    listOf(await followCourseApi.getSerialCourseList({ size: 3, course_type: 2 })),
  )
  const hot = useLatest(async () =>
    listOf(await homeApi.followHotList({ size: 3, sort: 'play_count_sum', is_avatars: true })),
  )

  const stalkIndex = ref(0)
  const difficulties = useLatest(async () => {
    const { values } = await followCourseApi.getLabel({ key: 'difficulty' })
    // Labels are named by their position, so values beyond the known names are cut; the lookup of
    // names below relies on that.
    return (values ?? []).slice(0, difficultyNames.length)
  })
  const ofDifficulty = useLatest(async () => {
    // Read when the request starts, so the index has to be set before run.
    const chosen = difficulties.value?.[stalkIndex.value]
    return listOf(
      await followCourseApi.getkeepUPCourse({
        page: 1,
        size: 3,
        course_type: 1,
        ...difficultyFilter(chosen),
      }),
    )
  })

  async function loadDifficultyTabs() {
    // The first level is asked for only after the labels have come, since its filter is taken from
    // them.
    if (await difficulties.run()) await stalkChange(0)
  }

  /** The level whose courses stand there. When another's don't come it is chosen again, and a tap asks anew. */
  let shown = 0
  async function stalkChange(index: number) {
    stalkIndex.value = index
    // With level 0 shown, a failed tap on 2 puts the index back to 0. A run that gives nothing yet
    // hasn't failed leaves the index alone.
    if (await ofDifficulty.run()) shown = index
    else if (ofDifficulty.failed) stalkIndex.value = shown
  }

  // The courses by difficulty are missing here because loadDifficultyTabs starts them.
  const sections = [banners, categories, series, hot, newCourses]

  return reactive({
    banners,
    categories,
    lastStudy,
    newCourses,
    series,
    hot,
    ofDifficulty,
    stalkIndex,
    stalkChange,
    difficultyNames: computed(() => difficulties.value?.map((_, index) => difficultyNames[index]!) ?? []),
    isFilled: computed(() => !!ofDifficulty.value?.length),
    // Nothing is awaited: the call returns at once and the sections fill in as their answers
    // arrive.
    load() {
      void loadDifficultyTabs()
      for (const section of sections) void section.run()
    },
  })
}
