import { computed, ref, type Ref } from 'vue'
import { listOf } from '@/api/answers'
import { homeApi } from '@/api/HomeApi'
import type { LabelGroup } from '@/api/records/labels'
import { useLatest } from '@/hooks/asking/use-latest'

/** Labels of follow-along courses, at most one of each group. They filter only once they are submitted. */
export function useLabelChoice(tags_id: Ref<number[]>) {
  const groups = useLatest(async () => listOf(await homeApi.labelList({ scopes: 1 })))
  const labelList = computed(() => groups.value ?? [])
  const isOpen = ref(false)
  const chosen = ref<number[]>([])
  const idsOf = (group: LabelGroup) => listOf(group.values).map(({ id }) => id)

  /** Ends when the labels are there, or have failed once more. */
  async function open() {
    chosen.value = tags_id.value
    isOpen.value = true
    await groups.needed().catch(() => undefined)
  }

  function chooseData(id: number, group: LabelGroup) {
    const others = chosen.value.filter((other) => !idsOf(group).includes(other))
    chosen.value = chosen.value.includes(id) ? others : [...others, id]
  }

  /** Takes the filter off at once; the sheet stays for a new choice. */
  function getClearLabel() {
    chosen.value = []
    tags_id.value = []
  }

  function submitTag() {
    tags_id.value = labelList.value.flatMap(idsOf).filter((id) => chosen.value.includes(id))
    isOpen.value = false
  }

  void groups.run()
  return { labelList, isOpen, chosen, open, chooseData, getClearLabel, submitTag }
}
