/*
 * Holds the daily practice goal as an editable form and sends it to the server on request. The
 * stored goal is asked for as soon as the member is logged in and feeds the form, which starts
 * from defaults until then. Saving passes a login check, then stores the goal, confirms it and
 * leaves the page.
 */
import { whenever } from '@vueuse/core'
import { disciplineApi, type PracticeGoal } from '@/api/DisciplineApi'
import { needLogin } from '@/hooks/account/need-login'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { useSavedForm } from '@/hooks/asking/use-saved-form'
import { backOrHome, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'

export const minuteRange = { min: 5, step: 5, max: 1000 }
export const timesRange = { min: 1, step: 1, max: 200 }

/** Typed minutes, and what speaks against them. Text that is no number counts as 0. */
export function readMinutes(text: string) {
  // Both an empty text and "abc" end as 0, which is below the minimum and so gets a tip.
  const minutes = Number(text) || 0
  if (minutes < minuteRange.min) return { minutes, tip: '目标需要大于5分钟哦' }
  // The maximum itself passes: 1000 gives no tip, 1001 does.
  return { minutes, tip: minutes > minuteRange.max ? '目标太高啦，请重新设置' : '' }
}

/** The daily goal while it is edited. Nothing is stored until it is saved. */
export function useGoal() {
  const page = usePage()
  const store = useAppStore()
  const [saving, once] = useBusy()

  const info = useLatest(disciplineApi.getInfo)
  // Running immediately covers a member who is already logged in; a later login triggers the same
  // request.
  whenever(
    () => store.isLogin,
    () => info.run(),
    { immediate: true },
  )
  const goal = useSavedForm((): PracticeGoal => {
    const { duration_of_day, times_of_day } = info.value?.practice_goal ?? {}
    // A stored 0 also gives way to the default, as || treats it like a missing value: 30 minutes,
    // once a day.
    return { duration_of_day: duration_of_day || 30, times_of_day: times_of_day || 1 }
  })

  async function send() {
    // If this request throws, neither the toast nor the way back follows, and the member stays on
    // the form.
    await disciplineApi.setGoal({ ...goal })
    toast('设置成功')
    await page.wait(1500)
    await backOrHome()
  }

  async function save() {
    if (needLogin()) await once(send)
  }

  return { goal, saving, save }
}
