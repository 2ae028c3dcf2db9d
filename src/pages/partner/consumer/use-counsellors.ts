import { computed, reactive, ref } from 'vue'
import { listOf } from '@/api/answers'
import { partnerApi, type CounselorOption } from '@/api/PartnerApi'

/** Narrows a commission list down to one counsellor of the team. There is no choice until they are loaded. */
export function useCounsellors() {
  const options = ref<CounselorOption[]>([])
  const chosen = ref(0)

  return reactive({
    chosen,
    names: computed(() => options.value.map(({ name }) => name)),
    /** None for all of them. */
    id: computed(() => options.value[chosen.value]?.id),
    async load() {
      options.value = [{ name: '全部顾问' }, ...listOf(await partnerApi.counselormember())]
    },
  })
}
