import { reactive } from 'vue'
import { shortVideoMemberApi, type ListedPractice } from '@/api/ShortVideoMemberApi'
import { seenPart } from '@/hooks/asking/seen-part'
import { useBusy } from '@/hooks/asking/use-busy'
import { usePagedList, type GrowingList } from '@/hooks/asking/use-paged-list'
import { toast } from '@/shell'

const dayOf = (record?: ListedPractice) => record?.create_time.split(' ')[0]

/** The follow-along courses that the member has practised, by the day on which they began each. */
export function useRecords() {
  const list: GrowingList<ListedPractice> = usePagedList((page) =>
    shortVideoMemberApi.practiceList({ ...seenPart(list, page), type: 1 }),
  )
  /** One for each record: several may be deleted at once. */
  const tries = new Map<number, ReturnType<typeof useBusy>[1]>()
  function once(id: number) {
    if (!tries.has(id)) tries.set(id, useBusy()[1])
    return tries.get(id)!
  }

  async function remove({ id }: ListedPractice) {
    await shortVideoMemberApi.delete({ id })
    list.items = list.items.filter((record) => record.id !== id)
    toast('删除成功')
    // The rows behind it have moved up: the next page would skip one.
    if (list.more) void list.refresh()
  }

  async function isListed({ id }: ListedPractice) {
    await list.refresh()
    return list.items.some((record) => record.id === id)
  }

  return reactive({
    list,
    /** The day that a record opens; none when the one above is of the same day. */
    headerOf(index: number) {
      const day = dayOf(list.items[index])
      return day === dayOf(list.items[index - 1]) ? undefined : day
    },
    remove: (record: ListedPractice) =>
      once(record.id)(
        () => remove(record),
        () => isListed(record),
      ),
  })
}
