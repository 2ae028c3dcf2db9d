import { computed, reactive, ref, watch } from 'vue'
import { activityApi } from '@/api/ActivityApi'
import { recordOf } from '@/api/answers'
import type { Activity, ActivityProcess, SignupAnswer } from '@/api/records/activities'
import { noteFailure } from '@/hooks/asking/failures'
import { useLatest } from '@/hooks/asking/use-latest'
import { onReshow, onShow, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { knownId } from '@/utils/ids'
import { readFlow, type Flow, type FlowIds } from './flow'

interface Standing {
  activity: Activity
  flow: Flow
  /** What the member signed up with; undefined until the registration has come. */
  answers: SignupAnswer[] | undefined
}

/** Where one registration stands in its activity. It is asked again after every action and on every return. */
export function useFlow() {
  const { query } = usePage()
  const store = useAppStore()
  const activityId = knownId(query.activity_id)
  /** Asked once. */
  const activity = ref<Activity>()
  const registrationId = ref(knownId(query.user_id))
  const ids = computed((): FlowIds => ({ activity_id: activityId ?? '', user_id: registrationId.value }))

  /** The pages that open from here read it there, and another flow may have been on top meanwhile. */
  const announce = () => store.setActivityUserId(registrationId.value ?? '')
  onShow(announce)
  watch(registrationId, announce, { immediate: true, flush: 'sync' })
  // A page that is opened anew asks nobody for the fee of a registration that was made on it.
  watch(registrationId, (id) => id && (query.user_id = id), { flush: 'sync' })

  async function askAnswers({ process }: ActivityProcess) {
    if (!registrationId.value) return
    const stage_id = process?.find(({ type }) => type === 'register')?.stage_id ?? ''
    const registration = await activityApi
      .getRegisterInfo({ ...ids.value, stage_id, ignoreError: true })
      .catch(noteFailure)
    return registration ? (registration.stage?.signup_info ?? []) : undefined
  }

  async function ask(): Promise<Standing | undefined> {
    if (!activityId) return
    const before = standing.value
    activity.value ??= recordOf(await activityApi.findActivityById(activityId))
    if (!activity.value) return
    const process = await activityApi.process(activityId, registrationId.value)
    const answers = (await askAnswers(process)) ?? before?.answers
    return { activity: activity.value, flow: readFlow(activity.value, process), answers }
  }

  const standing = useLatest(ask)
  void standing.run()
  onReshow(standing.run)

  return reactive({ ids, activity, registrationId, standing })
}

export type FlowState = ReturnType<typeof useFlow>
