import { openChat, visit } from './steps.js'

const [down, up] = [-6000, 6000]

/**
 * The browser's own count of the frames it could not show, or only with a gap where rows are not drawn yet, in percent.
 * It moves the list by itself: script that is late holds up no frame, unless it has a say in the scrolling.
 */
async function missedFrames({ tools, setSlow }, yDistance) {
  await setSlow(true)
  const told = []
  tools.on('Tracing.dataCollected', ({ value }) => told.push(...value))
  await tools.send('Tracing.start', { transferMode: 'ReportEvents', categories: 'cc,benchmark' })
  // A wheel: without a window the browser's own touch gesture moves nothing.
  const gesture = { x: 195, y: 600, yDistance, speed: 2000, gestureSourceType: 'mouse' }
  await tools.send('Input.synthesizeScrollGesture', gesture)
  const isTold = new Promise((done) => tools.once('Tracing.tracingComplete', done))
  await tools.send('Tracing.end')
  await isTold

  const moving = told
    .map(({ args }) => args?.frame_reporter)
    .filter(
      (frame) => frame && frame.scroll_state !== 'SCROLL_NONE' && frame.state !== 'STATE_NO_UPDATE_DESIRED',
    )
  if (moving.length < 30) throw new Error('The list hardly moved')
  const missed = moving.filter(
    ({ state, scroll_state, has_missing_content }) =>
      has_missing_content ||
      state === 'STATE_DROPPED' ||
      (state === 'STATE_PRESENTED_PARTIAL' && scroll_state === 'SCROLL_MAIN_THREAD'),
  )
  return (100 * missed.length) / moving.length
}

/** A day has fifteen classes: here it has as many as the finger wants. */
async function endlessClasses(page) {
  await page.route('**/course-plan/list', async (route) => {
    const asked = route.request().postDataJSON()
    const answer = await route.fetch({ postData: { ...asked, page: 1 } })
    const body = await answer.json()
    const rows = body.data.filter((row) => row.current_status > -3)
    const data = Array.from({ length: asked.size }, (_, i) => ({
      ...rows[i % rows.length],
      id: asked.page * 1000 + i,
    }))
    await route.fulfill({ json: { ...body, data, current_page: asked.page, last_page: 99 } })
  })
  const classes = await visit(page, 'pages/course/index')
  await classes.locator('section [role=link]').first().waitFor()
}

async function longFeed(page) {
  const feed = await visit(page, 'pages/yoga_thing/index')
  const posts = feed.locator('[role=tabpanel]:not([inert]) article')
  await posts.first().waitFor()
  for (let count; (count = await posts.count()) < 300;) {
    await posts.last().evaluate((post) => post.scrollIntoView())
    await posts.nth(count).waitFor({ state: 'attached' })
  }
}

async function longChat(page) {
  const messages = await openChat(page)
  for (let sent = 0; sent < 2000; sent += 100) {
    const texts = Array.from({ length: 100 }, (_, i) => `第${sent + i}条${'，今天也练完了'.repeat(i % 5)}`)
    await page.getByLabel('消息内容').evaluate(async (field, all) => {
      for (const text of all) {
        field.value = text
        field.dispatchEvent(new Event('input'))
        await Promise.resolve()
        field.form.requestSubmit()
        await Promise.resolve()
      }
    }, texts)
    await messages.getByText(texts.at(-1)).waitFor()
  }
}

const lists = [
  { name: 'a long list of classes', fill: endlessClasses, way: down },
  { name: 'a feed of 300 posts', member: 'plain', fill: longFeed, way: up },
  { name: 'a chat of 2,000 messages', member: 'plain', fill: longChat, way: up },
]

export async function* frames({ openPhone }) {
  for (const { name, member, fill, way } of lists) {
    const phone = await openPhone(member)
    await phone.setSlow(false)
    await fill(phone.page)
    // The last rows and their pictures are in.
    await phone.page.waitForTimeout(2000)
    yield [`frames missed in ${name}`, await missedFrames(phone, way), 3, '%']
    await phone.close()
  }
}
