/*
 * Measures how long a member waits for home and for a page that slides in, and yields each figure
 * as a name, a median, a number in the same unit to hold it against, and that unit.
 */
import { goBack, goTo, plainPage } from './steps.js'

/**
 * Sorts the given array itself; of seven values it takes the fourth, which one slow run can't
 * shift far.
 */
const median = (values) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)]

export async function* times({ openPhone }) {
  const starts = []
  for (let i = 0; i < 5; i++) {
    const { usableAt, close } = await openPhone()
    starts.push(usableAt)
    await close()
  }
  yield ['home usable, cold', median(starts) / 1000, 0.9, 's']

  const { page, close } = await openPhone()
  // What home fetches ahead must not get in the way of the taps.
  await page.waitForFunction(
    () => performance.now() - performance.getEntriesByType('resource').at(-1).responseEnd > 2500,
  )
  const taps = []
  for (let i = 0; i < 7; i++) {
    taps.push(await goTo(page, plainPage))
    await goBack(page)
  }
  await close()
  yield ['tap to the next page’s first picture', median(taps.map(({ first }) => first)), 100, 'ms']
  yield ['tap to the end of the slide', median(taps.map(({ end }) => end)), 400, 'ms']
}
