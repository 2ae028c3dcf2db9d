/*
 * Shows the rest times of one day as rows, and saves or clears them. The day comes from the page's
 * address; loading replaces the rows if there are any rest times. Saving waits for that answer and
 * sends the rows that have both ends. After saving or clearing, `leave` shows the result for a
 * moment and goes back.
 */
import { reactive, ref } from 'vue'
import { listOf } from '@/api/answers'
import { coachApi } from '@/api/CoachApi'
import type { RestTimeRange } from '@/api/records/workbench'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { back, dialog, toast, usePage } from '@/shell'
import { formatTime } from '@/utils/time'
import { currentOrg } from '../../current-org'

export const presets = {
  上午: { start_time: '00:00', end_time: '12:00' },
  下午: { start_time: '14:00', end_time: '23:59' },
  全天: { start_time: '00:00', end_time: '23:59' },
}

/**
 * Makes a new object at every call, so that rows don't share their times.
 */
const emptyRow = (): RestTimeRange => ({ start_time: '', end_time: '' })

/** The rest times of one day. Saving replaces them all, so it waits until they are known. */
export function useRestTime() {
  const page = usePage()
  const { coach_id = '' } = page.query
  const date = formatTime(page.query.date) || formatTime(Date.now())
  const orgId = currentOrg()
  const [, once] = useBusy()
  const rows = ref([emptyRow()])

  const saved = useLatest(async () => {
    const ranges = listOf(await coachApi.getresttime({ coach_id, date }, orgId))
    // A day without rest times keeps the one empty row, so there is something to fill in.
    if (ranges.length) rows.value = ranges.map(({ start_time, end_time }) => ({ start_time, end_time }))
  })
  void saved.run()

  async function confirmSetting() {
    if (!saved.answered) return
    // Half filled rows are left out without a word; the coach is told only when no row remains.
    const times = rows.value.filter(({ start_time, end_time }) => start_time && end_time)
    if (!times.length) return toast('请选择时间')
    await coachApi.setresttime({ coach_id, date, times }, orgId)
    await leave('设置成功')
  }

  async function cancelSetting() {
    if (!(await dialog({ title: '提示', content: '是否取消所有设置' }))) return
    await coachApi.clearresttime({ date }, orgId)
    await leave('取消成功')
  }

  async function leave(words: string) {
    toast(words, { icon: 'success' })
    await page.wait(1500)
    await back()
  }

  // Going through numbers drops the leading zeros: "2030-03-05" becomes 2030年3月5日.
  const [year, month, day] = date.split('-').map(Number)
  return reactive({
    title: `${year}年${month}月${day}日`,
    rows,
    saved,
    // A preset overwrites the first row and leaves the others. It is copied, so that later changes
    // to the row don't alter the preset.
    setTime: (preset: RestTimeRange) => (rows.value[0] = { ...preset }),
    add: () => rows.value.push(emptyRow()),
    remove: (index: number) => rows.value.splice(index, 1),
    confirmSetting: () => once(confirmSetting),
    cancelSetting: () => once(cancelSetting),
  })
}
