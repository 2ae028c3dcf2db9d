/*
 * Judges a handed-in work: what its card says, and whether it may still be changed or joined by
 * another. The order of the tests in workState matters: uploads and hidden results come first,
 * then waiting, then pass or fail, so a hidden result doesn't reach the card.
 */
import type { ActivityStage } from '@/api/records/activities'
import type { ActivityWork } from '@/api/records/activity-works'
import { push } from '@/shell'
import type { FlowIds } from '../flow'

export interface WorkState {
  text: string
  mark: 'waiting' | 'passed' | 'rejected'
}

/** What the card of a work says of it. A work that scored nothing and didn't pass says nothing. */
export function workState({ result, pass }: ActivityWork, step: ActivityStage): WorkState | undefined {
  const { show_result, review_method } = step.options ?? {}
  if (step.type === 'upload_work' || show_result === 'disable') return { text: '已上传', mark: 'passed' }
  // The loose comparison catches null and undefined but lets a result of 0 through to be judged.
  if (result == null || !step.status) return { text: '评审中', mark: 'waiting' }
  // Number drops idle zeros: '90.50' is shown as 90.5.
  if (pass && review_method === 'score') return { text: `评审得分：${Number(result)}分`, mark: 'passed' }
  if (pass && review_method === 'pass') return { text: '评审已通过', mark: 'passed' }
  if (!pass && (review_method === 'pass' || result)) return { text: '评审未通过', mark: 'rejected' }
}

/**
 * Without max_modify_times the limit is 0, and no change is allowed.
 */
export const mayChange = (work: ActivityWork, step: ActivityStage) =>
  step.type !== 'review' && (work.modify_times ?? 0) < (step.work_options?.max_modify_times ?? 0)

/**
 * A max_works that is missing or 0 counts as 1.
 */
export const mayAdd = (step: ActivityStage) =>
  step.type === 'upload_work' && (step.works?.length ?? 0) < (step.work_options?.max_works || 1)

/** With `is_share` it opens for canvassing. */
export const showWorkDetail = (
  { activity_id }: FlowIds,
  step: ActivityStage,
  work: ActivityWork,
  is_share?: true,
) =>
  push('/pages/activity/work-detail/index', {
    activity_id,
    work_id: work.id,
    stage_id: step.stage_id,
    is_share,
  })
