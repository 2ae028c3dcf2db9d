import { describe, expect, test, vi } from 'vitest'
import { momentApi, type MomentMessage, type MomentUser } from '@/api/MomentApi'
import { pages, push } from '@/shell'
import { notices } from '@/shell/notices'
import { ums } from '@/ums'
import { inPage } from '../../../tests/in-page'
import { refusal, useLine, type Call } from '../../../tests/line'
import { loseAnswers } from '../../../tests/lost-answers'
import { member } from '../../../tests/studio'
import { useComposer } from './detail/use-composer'
import { usePost } from './detail/use-post'
import { usePostSheet, usePostToggles } from './posts/use-post-actions'
import { useDraft } from './publish/use-draft'
import { useFeeds } from './use-feeds'
import { useMemberSheet } from './user/member-actions'
import { useMemberHome } from './user/use-member-home'

/**
 * `inPage` takes a route without the leading slash, as `pages()` reports it, while `push` takes
 * one with it.
 */
const publishPage = 'pages/yoga_thing/publish/index'
/** In the recommended feed as well as in the square. */
const retreat = 2
/** The plain member's, and recommended. */
const own = 5

/**
 * An id of 0 logs nobody in and so leaves a visitor. `sent` filters the calls anew each time, so
 * it counts whatever has gone out up to that moment.
 */
async function logIn(id = 1) {
  const line = useLine()
  if (id) await ums.authService.login(member(id))
  return Object.assign(line, { sent: (end: string) => line.calls.filter(({ path }) => path.endsWith(end)) })
}

/**
 * Calls with another ending get undefined and go through as usual.
 */
const failing = (end: string) => (call: Call) => (call.path.endsWith(end) ? refusal(400) : undefined)

/**
 * Mounts the feeds with the actions on a post. `views` finds the post's copy in the recommended
 * feed and in the square anew each time, and gives undefined where it is gone. The toggles work on
 * the first copy only, so a change in the second shows that `tellChange` reached the other feed.
 */
async function openFeeds(postId: number) {
  const tab = await inPage(() => {
    const { feeds } = useFeeds()
    const views = () => feeds.slice(0, 2).map(({ items }) => items.find(({ id }) => id === postId)!)
    return { feeds, views, ...usePostToggles(() => views()[0]!), sheet: usePostSheet({ onDeleted() {} }) }
  })
  // Mounting loads nothing by itself here, since the watchers in `useFeeds` wait for a change.
  await Promise.all(tab.feeds.map((feed) => feed.loadMore()))
  return tab
}

describe('praise', () => {
  const praises = (views: MomentMessage[]) =>
    views.map(({ praise, praise_number }) => [praise, praise_number])

  test('goes out once for a double tap, and shows in every feed', async () => {
    const line = await logIn()
    const { views, praise } = await openFeeds(retreat)
    // The number is taken before the tap, because `apply` changes the post in place.
    const count = views()[0]!.praise_number! + 1
    // Both taps start before an answer is there. If the second weren't ignored, it would take the
    // praise back.
    await Promise.all([praise(), praise()])
    expect(line.sent('/praise')).toHaveLength(1)
    expect(praises(views())).toEqual([
      [true, count],
      [true, count],
    ])
  })

  test('that fails changes nothing', async () => {
    const line = await logIn()
    const { views, praise } = await openFeeds(retreat)
    const before = praises(views())
    line.trouble = failing('/praise')
    await praise()
    expect(praises(views())).toEqual(before)
  })

  test('whose answer was lost is not taken back by the next tap', async () => {
    const line = await logIn()
    const { views, praise } = await openFeeds(retreat)
    const count = views()[0]!.praise_number! + 1
    // The praise takes effect in the studio, but the page doesn't hear of it and still shows the
    // old state. The next tap therefore runs `isAsShown`, which finds the difference, brings the
    // feeds up to date and sends no praise.
    const mend = loseAnswers(line.studio, /praise/)
    await praise()
    mend()
    await praise()
    expect(praises(views())).toEqual([
      [true, count],
      [true, count],
    ])
    // The praise that was lost isn't among the recorded calls either, so an empty list means that
    // the second tap only asked.
    expect(line.sent('/praise')).toEqual([])
    // Now the page shows the praise, so this tap takes it back: with 12 praises at first, `count`
    // is 13 and the result is 12 again.
    await praise()
    expect(praises(views())[0]).toEqual([false, count - 1])
  })

  test('of a visitor leads to the login, after which all feeds are the member’s', async () => {
    const line = await logIn(0)
    const { views, praise } = await openFeeds(retreat)
    await praise()
    await vi.waitFor(() => expect(pages().at(-1)?.route).toBe('pages/users/login/index'))
    // For a visitor the followed feed answers with an empty list of its own, without a request.
    expect([line.sent('/praise'), line.sent('/follow-list')]).toEqual([[], []])
    await ums.authService.login(member(1))
    // The change of viewer reloads the feeds that have posts, and this member has collected the
    // post.
    await vi.waitFor(() => expect(views().map(({ collection }) => collection)).toEqual([true, true]))
  })
})

test('a post that a newer one has pushed onto the next page stands in the feed once', async () => {
  await logIn()
  const { feeds } = await openFeeds(own)
  // This goes past `useDraft`, so the feeds hear nothing of it. The new post shifts the others by
  // one: the tenth of the first page comes again as the first of the second.
  await momentApi.publish({ content: { type: 'picture', images: ['moment/a.jpg'] } })
  const square = feeds[1]!
  await square.loadMore()
  const ids = square.items.map(({ id }) => id)
  // More than one page of ten must have come, or the next check would prove nothing.
  expect(ids.length).toBeGreaterThan(10)
  expect(ids).toEqual([...new Set(ids)])
})

test('after a failed deletion its question stands; one that works takes the post out of every feed', async () => {
  const line = await logIn()
  const { views, sheet } = await openFeeds(own)
  // `open` waits for the action sheet, so its promise is awaited only after the answer. Index 1 is
  // "删除" in the sheet of an own post.
  const chosen = sheet.open(views()[0]!, true)
  notices.sheet!.answer(1)
  await chosen
  line.trouble = failing('/delete')
  await sheet.remove()
  expect([sheet.asksToDelete, views().includes(undefined!)]).toEqual([true, false])

  line.trouble = () => {}
  // Two taps at once send one deletion. With the refused one before, that makes the two counted
  // below.
  await Promise.all([sheet.remove(), sheet.remove()])
  expect([sheet.asksToDelete, views()]).toEqual([false, [undefined, undefined]])
  expect(line.sent('/delete')).toHaveLength(2)
})

test('a deletion whose answer was lost shows at the next tap', async () => {
  const line = await logIn()
  const { views, sheet } = await openFeeds(own)
  const chosen = sheet.open(views()[0]!, true)
  notices.sheet!.answer(1)
  await chosen
  const mend = loseAnswers(line.studio, /delete/)
  await sheet.remove()
  mend()
  // The detail no longer comes, so `isStillThere` reports the deletion to the feeds and closes the
  // question without deleting again.
  await sheet.remove()
  expect([sheet.asksToDelete, views()]).toEqual([false, [undefined, undefined]])
})

test.each(['arrived unheard', 'never arrived'])(
  'a comment that %s stands there once after the next tap',
  async (how) => {
    const line = await logIn()
    const { comments, composer } = await inPage(() => {
      const { comments } = usePost()
      return { comments, composer: useComposer(comments) }
    }, `pages/yoga_thing/detail/index?id=${retreat}`)
    const write = () => {
      composer.text.value = '加油'
      return composer.send()
    }
    // A first comment with the same words is there already, so the check after the failure must
    // not take it for the second one.
    await write()
    // `create` doesn't wait for the refresh, so the test has to, before the trouble starts.
    await vi.waitFor(() => expect(comments.items[0]?.content).toBe('加油'))
    let mend: () => unknown = () => (line.trouble = () => {})
    if (how === 'arrived unheard') mend = loseAnswers(line.studio, /comment.create/)
    else line.trouble = () => new TypeError('Failed to fetch')
    // `send` passes the failure on and keeps the text, which the next `send` needs.
    await expect(write()).rejects.toThrow()
    mend()
    await composer.send()
    const { data } = await momentApi.getComment({ message_id: retreat, size: 99 })
    // One is from the first writing and one from the second, whether that arrived at its first try
    // or its next.
    expect(data.filter(({ content }) => content === '加油')).toHaveLength(2)
    expect(composer.text.value).toBe('')
  },
)

test('the collections stand for their posts, and a late answer of the other tab doesn’t mix in', async () => {
  const line = await logIn()
  await momentApi.collectionMessage(own)
  const { posts, tab, showOptions } = await inPage(useMemberHome, 'pages/yoga_thing/user/index?user_id=1')
  // The works of the first tab are held back until the three collections of the second have come.
  const letGo = line.holdBack(({ path }) => path.endsWith('work-list'))
  const late = posts.loadMore()
  tab.value = 1
  await vi.waitFor(() => expect(posts.items).toHaveLength(3))
  letGo()
  await late

  const offers = posts.items.map((entry) => {
    // The promise isn't awaited, since it would wait for an answer to the sheet; its items can be
    // read at once.
    void showOptions(entry)
    return [entry.id, notices.sheet!.items.join()]
  })
  // The member may edit and delete only the own post, even in a list on the own home.
  expect(Object.fromEntries(offers)).toEqual({ [own]: '编辑,删除', [retreat]: '举报', 4: '举报' })
})

describe('a draft', () => {
  const picture = { path: 'moment/a.jpg', url: '', name: '' }

  test.each([
    ['小满', ' ', [], '您还没有编辑内容哟'],
    ['小满', '早', [], '请上传图片哟'],
    ['用户0001', '早', [picture], 'nickname'],
  ])('of %s with "%s" and %j is held back: %s', async (nickname, text, pictures, reason) => {
    const line = await logIn()
    ums.authService.setUser({ nickname })
    const draft = await inPage(useDraft, publishPage)
    draft.text.value = text
    draft.pictures.value = pictures
    await draft.publish()
    // The missing nickname raises a flag and no toast, so each row checks whichever of the two
    // applies.
    expect(draft.asksNickname.value ? 'nickname' : notices.toast?.text).toBe(reason)
    expect(line.sent('/publish')).toEqual([])
  })

  test('can’t overwrite a post that didn’t load, and keeps its pictures once it has', async () => {
    const line = await logIn()
    const { content } = await momentApi.getDetail({ id: own })
    // The draft asks for its post as soon as it is mounted, so the trouble has to be there before.
    line.trouble = failing('message/detail')
    const draft = await inPage(useDraft, `${publishPage}?message_id=${own}`)
    await vi.waitFor(() => expect(draft.original.failed).toBe(true))
    draft.pictures.value = [picture]
    await draft.publish()

    line.trouble = () => {}
    // The retry puts the post's own pictures in place of the one set above.
    await draft.original.retry()
    draft.text.value = '  '
    await draft.publish()
    // A single request proves that the first `publish` sent nothing. The blank text is trimmed
    // away, so no `info` is expected.
    expect(line.sent('/publish').map(({ body }) => body)).toEqual([
      { id: own, content: { type: 'picture', images: content!.images_path } },
    ])
  })

  test('whose answer was lost is published once, as it was sent last', async () => {
    const line = await logIn()
    const posts = async () => (await momentApi.getWorkList({ page: 1, limit: 99 })).data
    const before = await posts()
    const draft = await inPage(useDraft, publishPage)
    draft.text.value = '早'
    draft.pictures.value = [picture]
    const mend = loseAnswers(line.studio, /publish/)
    await expect(draft.publish()).rejects.toThrow()
    mend()
    // Text and pictures change after the lost answer. The post is still found, because
    // `findUnheard` compares the pictures that were sent, not those in the form now.
    draft.text.value = '早安'
    draft.pictures.value.push({ ...picture, path: 'moment/b.jpg' })
    await draft.publish()
    const [newest, ...others] = await posts()
    expect(newest).toMatchObject({ info: '早安', content: { images_path: ['moment/a.jpg', 'moment/b.jpg'] } })
    // The older posts are as before: nothing was written twice, and no other post was overwritten.
    expect(others).toEqual(before)
  })

  // A path that the picker never gave beside a null, an object instead of a list, and broken JSON.
  test.each(['[{"path":"file:///etc/passwd"},null]', '{"path":1}', '['])(
    'uploads nothing of %s',
    async (data) => {
      await logIn()
      const draft = await inPage(useDraft, `${publishPage}?data=${encodeURIComponent(data)}`)
      expect(draft.isArriving.value).toBe(false)
    },
  )
})

test('a shield that is answered late leaves the page that was opened meanwhile', async () => {
  const line = await logIn()
  const openSheet = await inPage(useMemberSheet, 'pages/yoga_thing/user/index?user_id=2')
  const answer = line.holdBack(({ path }) => path.endsWith('shielding'))
  const closed = openSheet({ id: 2, uid: 2 } as MomentUser)
  notices.sheet!.answer(0)
  // Another page opens while the shield is unanswered. Its success is still told, but going back
  // now would close the wrong page.
  await push('/pages/yoga_thing/detail/index')
  answer()
  await closed
  expect(notices.toast?.text).toBe('屏蔽成功')
  expect(pages().at(-1)!.route).toBe('pages/yoga_thing/detail/index')
})
