/*
 * Walks the feedback form through its whole life on a faked line to the server: empty, refused,
 * then accepted under repeated taps.
 */
import { expect, test, vi } from 'vitest'
import { notices } from '@/shell/notices'
import { useAppStore } from '@/store'
import { ums } from '@/ums'
import { wait } from '@/utils/wait'
import { inPage } from '../../../../tests/in-page'
import { refusal, useLine } from '../../../../tests/line'
import { member } from '../../../../tests/studio'
import { useFeedbackForm } from './use-feedback-form'

test('feedback needs words, outlives a refusal, and goes once however often it is tapped', async () => {
  const line = useLine()
  await ums.authService.login(member(1))
  await vi.waitUntil(() => useAppStore().isLogin)
  const { content, submit } = await inPage(useFeedbackForm, 'pages/users/feedback/submit')
  // Holds the bodies of refused calls too, since the line notes each call whatever its answer.
  const sent = () => line.calls.filter(({ path }) => path.endsWith('feedback/save')).map(({ body }) => body)

  await submit()
  expect([notices.toast?.text, sent()]).toEqual(['请输入反馈内容', []])

  content.value = '很好用'
  line.trouble = ({ path }) => (path.endsWith('feedback/save') ? refusal(400) : undefined)
  await submit()
  await wait(0)
  expect(notices.toast?.text).toBe('不行')
  line.trouble = () => {}
  // Neither of these is awaited, so the second tap falls while the first is still under way.
  void submit()
  void submit()
  await vi.waitFor(() => expect(notices.toast?.text).toBe('提交成功'))
  // This tap comes during the second's pause before the way back and must not send either.
  await submit()
  const feedback = { content: '很好用', images: [] }
  // Two in all: the refused one and the single one that went through.
  expect(sent()).toEqual([feedback, feedback])
})
