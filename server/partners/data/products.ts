/*
 * Builds the list of what partners can promote from the tables of the areas that sell it. Cards,
 * courses and recharges are each mapped to one common shape, joined in that order and numbered
 * from 1, with the app's page kept beside each product. As the ids are positions, a new card moves
 * those of all courses and recharges: with four cards the first course is 5.
 */
import type { PartnerProduct } from '../../../src/api/PartnerApi.ts'
import { hallOfKind } from '../../booking/data/halls.ts'
import { yuan } from '../../formats.ts'
import { pictureOf } from '../../media/library.ts'
import { courseCoach } from '../../practice/courses/course-coach.ts'
import { offerRows } from '../../practice/courses/data/offers.ts'
import { systemRows } from '../../practice/courses/data/system-courses.ts'
import { firstSystemCourseId } from '../../practice/courses/system-courses.ts'
import { rechargeSpecs } from '../../practice/video/data/recharge-specs.ts'
import { cardOffers } from '../../trade/data/card-offers.ts'

/** With the page of the app that sells it. */
type Product = Omit<PartnerProduct, 'id'> & { page: string }

/**
 * Cards of other halls are left out; the hall's id goes into the page's query as well.
 */
const cards = cardOffers
  .filter(({ terms }) => terms.hall === hallOfKind.online)
  .map(({ id, terms, price }): Product => ({
    name: terms.name,
    business_type: 1,
    price: yuan(price),
    page: `pages/buyCard/detail/index?id=${id}&hall_id=${terms.hall}`,
  }))

const courses = systemRows.flatMap(({ name, price, subject, coaches }, position): Product[] => {
  if (!price) return []
  // Counted over all rows, free ones included, so a course keeps its id whether or not those
  // before it have a price.
  const id = firstSystemCourseId + position
  // Only an offer with a price and an end counts. Without one, the discount price equals the full
  // price and the page gets no offer id.
  const offer = offerRows.find((one) => one.courseId === id && one.price > 0 && one.until > 0)
  const offerQuery = offer ? `&discount_single_id=${offer.id}` : ''
  const teachers = coaches.map(courseCoach)
  return [
    {
      name,
      business_type: 2,
      price: yuan(price),
      discount_price: yuan(offer?.price ?? price),
      thumb_url: pictureOf(subject, id, 'wide'),
      coaches: teachers.map((coach) => coach.name).join('、'),
      coaches_head_url: teachers[0]?.head_url,
      introduce_url: [pictureOf('props', id), pictureOf(subject, id + 50)],
      page: `pages/shortvideo/detail/index?id=${id}${offerQuery}`,
    },
  ]
})

const recharges = rechargeSpecs.map(({ id, name, type, amount, gift_amount, price }): Product => {
  // Values the gift at the rate of what is paid for: at a price of 100 for 50 units, 5 more are
  // worth 10.00.
  const worth = (Number(price) * Number(gift_amount)) / Number(amount)
  const gifts = gift_amount
    ? [{ id, name, broadcast_type: type, broadcast_amount: Number(gift_amount), price: worth.toFixed(2) }]
    : []
  // The same gifts go out under both names, and both lists are empty when the recharge has none.
  return {
    name,
    business_type: 3,
    price,
    broadcast_type: type,
    broadcast_amount: Number(amount),
    gifts,
    products: gifts,
    page: 'pages/video/user/recharge/index',
  }
})

/** Partners sell what the other areas do: the online cards, the paid courses and the recharges. */
export const partnerProducts = [...cards, ...courses, ...recharges].map(({ page, ...product }, index) => ({
  product: { ...product, id: index + 1 },
  page,
}))
