/*
 * Measures how much memory stays taken after pages are closed, by repeating rounds that end back
 * at the first page. `memory` opens a phone for each figure and hands it to `growth`, which plays
 * the rounds, compares two heap readings and closes the phone. The second phone opens only once
 * the first figure has been taken.
 */
import { goBack, goTo, openChat, plainPage, untilPages, visit } from './steps.js'

/**
 * By how many percent the heap grows in so many rounds. The engine keeps machine code for what has run often: that is
 * no leak, so some rounds come before the count.
 */
async function growth({ page, tools, setSlow, close }, round, { before, counted }) {
  async function heapAfter(rounds) {
    for (let i = 0; i < rounds; i++) await round(page)
    // Without this, garbage not yet collected would count as growth.
    await tools.send('HeapProfiler.collectGarbage')
    const { metrics } = await tools.send('Performance.getMetrics')
    return metrics.find(({ name }) => name === 'JSHeapUsedSize').value
  }

  await setSlow(false)
  // `Performance.getMetrics` has no figures to give until this is on.
  await tools.send('Performance.enable')
  await page.emulateMedia({ reducedMotion: 'reduce' })
  const first = await heapAfter(before)
  const last = await heapAfter(counted)
  await close()
  // A heap of 20 MB that ends at 20.6 gives 3; one that shrank gives less than 0.
  return (100 * last) / first - 100
}

async function openAndClose(page) {
  await goTo(page, plainPage)
  await goBack(page)
}

async function watchFilm(page) {
  const player = await visit(page, 'pages/video/detail/index?id=1')
  await player.getByRole('button', { name: '播放视频' }).click()
  // Past 0.2 seconds the film is really playing, so each round puts the player to work before it
  // leaves.
  await page.waitForFunction(() => document.querySelector('video')?.currentTime > 0.2)
  await page.goBack()
  await page.getByRole('button', { name: '结束练习' }).click()
  await untilPages(page, 1)
}

async function readChat(page) {
  await openChat(page)
  await goBack(page, 2)
  await goBack(page)
}

async function attendClass(page) {
  const post = async (path, data, token = '') => {
    const headers = { Authorization: `Bearer ${token}` }
    return (await (await page.request.post(`/api/demo/${path}`, { data, headers })).json()).data
  }
  const { access_token } = await post('login', { as: 'plain' })
  const { courseInfo } = await post('live-class', { room: 'small' }, access_token)
  // Has to be stored before the room page opens below.
  await page.evaluate(
    (course) => localStorage.setItem('lumora/courseInfo', course),
    JSON.stringify(courseInfo),
  )

  await visit(page, 'pages/room/user?room_id=600000&course_plan_id=600000&hall_id=4')
  // `00:00` holds no digit from 1 to 9, so this waits until the timer runs; a missing timer counts
  // as empty text.
  await page.waitForFunction(() => /[1-9]/.test(document.querySelector('[role=timer]')?.textContent ?? ''))
  await page.goBack()
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  await untilPages(page, 1)
}

async function practise(page) {
  await watchFilm(page)
  await readChat(page)
  await attendClass(page)
}

export async function* memory({ openPhone }) {
  const afterPages = await growth(await openPhone(), openAndClose, { before: 200, counted: 100 })
  yield ['memory after a hundred pages opened and closed', afterPages, 5, '%']

  // The first reading comes after round 20, the second after round 40, on the same phone.
  const afterRounds = await growth(await openPhone('plain'), practise, { before: 20, counted: 20 })
  yield ['memory after twenty rounds through player, chat and room', afterRounds, 5, '%']
}
