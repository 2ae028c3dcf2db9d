import { whenever } from '@vueuse/core'
import { reactive } from 'vue'
import { disciplineApi, type PracticeGoal } from '@/api/DisciplineApi'
import { needLogin } from '@/hooks/account/need-login'
import { noteFailure } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { backOrHome, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'

export const minuteRange = { min: 5, step: 5, max: 1000 }
export const timesRange = { min: 1, step: 1, max: 200 }

const firstGoal: PracticeGoal = { duration_of_day: 30, times_of_day: 1 }

/** Typed minutes, and what speaks against them. Text that is no number counts as 0. */
export function readMinutes(text: string) {
  const minutes = Number(text) || 0
  if (minutes < minuteRange.min) return { minutes, tip: '目标需要大于5分钟哦' }
  return { minutes, tip: minutes > minuteRange.max ? '目标太高啦，请重新设置' : '' }
}

/** The daily goal while it is edited. Nothing is stored until it is saved. */
export function useGoal() {
  const page = usePage()
  const goal = reactive({ ...firstGoal })
  /** What the page has filled in by itself. */
  const filled = { ...firstGoal }
  const [saving, once] = useBusy()

  async function load() {
    const stored = (await disciplineApi.getInfo())?.practice_goal
    for (const key of ['duration_of_day', 'times_of_day'] as const) {
      // A late answer doesn't undo what the member has set meanwhile.
      if (goal[key] === filled[key]) goal[key] = filled[key] = stored?.[key] || firstGoal[key]
    }
  }
  const store = useAppStore()
  whenever(
    () => store.isLogin,
    () => load().catch(noteFailure),
    { immediate: true },
  )

  async function send() {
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
