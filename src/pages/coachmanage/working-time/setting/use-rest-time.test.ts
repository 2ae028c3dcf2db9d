/*
 * Checks that `useRestTime` holds back until the day's rest times have loaded, and then sends the
 * filled rows once.
 */
import { expect, test, vi } from 'vitest'
import { inPage } from '../../../../../tests/in-page'
import { atWork } from '../../../../../tests/workbench'
import { presets, useRestTime } from './use-rest-time'

test('rest times are saved only once the day’s own are known, without rows that are half filled', async () => {
  const line = await atWork()
  line.refuse('get-rest-time')
  const rest = await inPage(useRestTime, 'pages/coachmanage/working-time/setting/index?date=2030-03-05')
  await vi.waitUntil(() => rest.saved.failed)
  rest.setTime(presets.下午)
  await rest.confirmSetting()
  // The preset was set, but the day's own rest times are unknown and would have been replaced
  // unseen.
  expect(line.sent('set-rest-time')).toEqual([])

  line.trouble = () => {}
  await rest.saved.retry()
  // A start without an end: the row must not appear in the request, and must not stop it either.
  rest.rows.push({ start_time: '08:00', end_time: '' })
  void rest.confirmSetting()
  void rest.confirmSetting()
  await vi.waitFor(() =>
    expect(line.sent('set-rest-time')).toMatchObject([
      { body: { date: '2030-03-05', times: [presets.下午] } },
    ]),
  )
  expect(rest.title).toBe('2030年3月5日')
})
