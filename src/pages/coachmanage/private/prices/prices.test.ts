/*
 * Checks how typed prices become the ones sent, then drives the two pages that use them: editing
 * own courses and adding a new one. The first tests call the functions of `prices` directly; the
 * later ones run against a simulated server and compare what was sent or stored with what the
 * coach typed.
 */
import { expect, test, vi } from 'vitest'
import type { ClassMode } from '@/api/records/coaching'
import { coachApi } from '@/api/CoachApi'
import type { CoachPrivateCourse } from '@/api/records/workbench'
import { notices } from '@/shell/notices'
import { inPage } from '../../../../../tests/in-page'
import { loseAnswers } from '../../../../../tests/lost-answers'
import { agreeTo, atWork } from '../../../../../tests/workbench'
import { formatPrice, priceFormOf, pricesOf, pricingOf, venuePricesOf } from './prices'
import { useNewCourse } from './use-new-course'
import { useOwnCourses } from './use-own-courses'

const venues = [
  { key: 'a', status: 1 },
  { key: 'b', status: -1 },
]
const form = { price: '', onsite_price: '', venues: { a: '280' } }

// Mode 1 alone sends just the default price, mode 2 adds the onsite price and mode 3 those of the
// venues. An empty list and an empty string both mean no venues, and then `store_price` is left
// out altogether. In the last row venue a keeps its 280, while b, absent from the form, takes the
// base of 300.
test.each<[ClassMode[], typeof venues | '', object]>([
  [[1], venues, {}],
  [[3], [], {}],
  [[3], '', {}],
  [[2], venues, { onsite_price: '300.00' }],
  [
    [1, 3],
    venues,
    {
      store_price: [
        { key: 'a', price: '280.00' },
        { key: 'b', price: '300.00' },
      ],
    },
  ],
])('the modes %j decide which prices are sent', (class_mode, store_address, others) => {
  const pricing = pricingOf({ class_mode, store_address })
  expect(pricesOf(form, '300', pricing, formatPrice)).toEqual({ price: '300.00', ...others })
})

// "0" is text that isn't empty, so it is sent and not replaced by the base of 300. "面议" isn't a
// number and passes unchanged. One misleading entry makes the whole result undefined, the default
// price included.
test.each([
  ['88', '88.00'],
  ['0', '0.00'],
  ['面议', '面议'],
  ['1,000', undefined],
  ['1e3', undefined],
])('for the typed price %j the server gets %j', (typed, sent) => {
  const prices = pricesOf({ ...form, onsite_price: typed }, 300, pricingOf({ class_mode: [2] }), formatPrice)
  expect(prices?.onsite_price).toBe(sent)
})

test('a price of 0 goes back as it came, and no price stays none', () => {
  const store_price = [
    { key: 'a', price: 0 },
    { key: 'b', price: '' },
  ]
  const course = { default_price: '0.00', onsite_price: null, store_price } as CoachPrivateCourse
  expect(priceFormOf(course)).toEqual({ price: '0.00', onsite_price: '', venues: { a: '0.00', b: '' } })
  // Venue b drops out, because its formatted price is empty, while "0.00" counts as a price.
  expect(venuePricesOf(course, pricingOf({ store_address: venues }))).toMatchObject([{ price: '0.00' }])
})

test('a price that the server refuses stays in the sheet; closing the sheet forgets it', async () => {
  await atWork()
  const own = await inPage(useOwnCourses)
  const course = await vi.waitUntil(() => own.pricing.inStore && own.courses.value?.[0])
  own.edit(course)
  own.form.price = '88'
  await expect(own.save()).rejects.toMatchObject({ code: 'PRICE_TOO_LOW' })
  expect([own.isEditing, own.form.price]).toEqual([true, '88'])

  // Opening the sheet again fills the form from the course, so the refused 88 is gone.
  own.edit(course)
  expect(own.form.price).toBe('300.00')
  own.form.price = ''
  await own.save()
  await vi.waitFor(() =>
    expect(own.courses.value?.[0]).toMatchObject({ price: '260.00', onsite_price: '420.00' }),
  )
})

test('a course is deleted only on the coach’s word', async () => {
  const line = await atWork()
  const own = await inPage(useOwnCourses)
  const course = await vi.waitUntil(() => own.courses.value?.[0])
  // Not awaited yet, since it can't finish before the question is answered.
  const asking = own.remove(course)
  const question = await vi.waitUntil(() => notices.dialogs[0])
  question.answer(false)
  await asking
  expect(line.sent('delete-course')).toEqual([])

  await agreeTo(own.remove(course))
  expect(line.sent('delete-course').length).toBe(1)
  expect(own.courses.value).not.toContainEqual(course)
})

test('two quick taps on “下一步” add no course', async () => {
  const line = await atWork()
  const adding = await inPage(useNewCourse, 'pages/coachmanage/private/create?coach_id=1')
  await vi.waitUntil(() => adding.course?.price)
  // `next` keeps `once` busy for half a second, so the `add` that follows immediately is dropped.
  void adding.next()
  await adding.add()
  expect([adding.isPricing, line.sent('add-course')]).toEqual([true, []])
})

test('a course that the platform hasn’t priced needs a typed price, and is added once', async () => {
  const line = await atWork()
  const adding = await inPage(useNewCourse, 'pages/coachmanage/private/create?coach_id=1')
  const catalogue = await vi.waitUntil(() => adding.pricing.atHome && adding.catalogue.value)
  // With no price from the platform and none typed the base is empty, and `add` stops before
  // sending.
  adding.index = catalogue.findIndex(({ price }) => !price)
  await adding.add()
  expect(notices.toast?.text).toBe('平台暂未定价，请先联系客服')

  adding.form.price = '260'
  await Promise.all([adding.add(), adding.add()])
  // The price goes out as typed, without decimals, since `add` passes no format; the empty onsite
  // price takes the same base.
  expect(line.sent('add-course')).toMatchObject([
    { body: { course_id: 6, price: '260', onsite_price: '260' } },
  ])
})

test('a course whose answer was lost is found, not refused for ever, and gets the price typed last', async () => {
  const { studio } = await atWork()
  const adding = await inPage(useNewCourse, 'pages/coachmanage/private/create?coach_id=1')
  await vi.waitUntil(() => adding.course?.price)
  const restore = loseAnswers(studio, /add-course/)
  await expect(adding.add()).rejects.toThrow()
  restore()
  adding.form.price = '460'
  // The course is now among the coach's own, so this call updates its price to 460 instead of
  // adding it a second time.
  await adding.add()
  const own = await coachApi.courselist(1, { coach_workbench: 1 })
  expect(own.find(({ course_id }) => course_id === adding.course?.id)?.price).toBe('460.00')
})
