/*
 * Takes one member's application through the client API to each outcome of a review, on a clock
 * that the test moves itself.
 */
import { expect, test } from 'vitest'
import { memberApi } from '@/api/MemberApi'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import { enterAs } from '@/ums/demo'
import { application } from '../../tests/application'
import { useStudio } from '../../tests/studio'
import { reviewTime } from './applications'

test('an application is reviewed once it has stood for a while: withdrawn, turned down, approved', async () => {
  // Added to the real time. Each status check adds one `reviewTime`, so nothing has to wait a
  // minute.
  let ahead = 0
  useStudio({ now: () => Date.now() + ahead })
  await enterAs('plain')
  async function statusAfterReview() {
    ahead += reviewTime
    return (await privateCourseApi.applydetail()).status
  }

  await privateCourseApi.applycreate(application)
  await memberApi.withdraw()
  // The review still comes due, but leaves a withdrawn application as it is.
  expect(await statusAfterReview()).toBe(-2)

  // Three characters, where the review wants ten.
  await privateCourseApi.applycreate({ ...application, profile: '教瑜伽' })
  expect(await statusAfterReview()).toBe(-1)

  await privateCourseApi.applyreapply(application)
  expect(await statusAfterReview()).toBe(1)
  expect(await privateCourseApi.coachDetail({ id: 106 })).toMatchObject({ name: '林小满' })
  await expect(memberApi.withdraw()).rejects.toMatchObject({ code: 'APPLICATION_STATUS' })
})
