/*
 * Takes the hand-in page of a work through first uploads, changes and lost answers, on a test line
 * that records its calls. The setup stores the kind of work and its fields before a page is
 * opened; tests that need another kind write over them. Changes are tried by handing a work in
 * directly, reading its id back from the stage and opening the page with that id.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { activityApi } from '@/api/ActivityApi'
import type { LocalFile } from '@/platform/files'
import { localFiles } from '@/platform/files'
import { media } from '@/platform/pictures/media'
import { storage } from '@/shell'
import { notices } from '@/shell/notices'
import { memberRequest } from '@/ums'
import { enterAs } from '@/ums/demo'
import { photoFields } from '../../../../server/activities/data/forms'
import { inPage } from '../../../../tests/in-page'
import { refusal, useLine } from '../../../../tests/line'
import { loseAnswers } from '../../../../tests/lost-answers'
import { questions } from '../../../../tests/questions'
import { useWork } from './use-work'
import { fileRefusal } from './use-work-files'

const megabyte = 1024 * 1024

// A kind without a label, such as file, takes any name. Sizes are rounded to two places before the
// comparison, so 2.004 MB counts as 2.00 and passes while 2.01 doesn't.
test.each([
  ['audio', 'a.mp4', 1, '请上传音频类型的附件'],
  ['audio', 'a.AMR', 1, undefined],
  ['file', 'notes', 1, undefined],
  ['image', 'a.jpg', 2.004, undefined],
  ['image', 'a.jpg', 2.01, '第2份文件不能超过2MB'],
])('a work of the kind %s, given %s of %d MB', (type, name, size, refusal) => {
  expect(fileRefusal({ name, size: size * megabyte }, 2, { type, most: 3, megabytes: 2 })).toBe(refusal)
})

let line: ReturnType<typeof useLine>
let later = 0
beforeEach(async () => {
  later = 0
  // The closure reads later whenever it is called, so a test can move the line's clock on after
  // the setup.
  line = useLine({ now: () => Date.now() + later })
  await enterAs('plain')
  storage.set('upload_work_set', { work_type: 'image', fields: photoFields })
  storage.set('upload_work_options', { content_num_max: 3 })
})

/**
 * The address has a query already, so what is added must begin with an ampersand.
 */
const open = (query = '') => inPage(useWork, `pages/activity/upload-artwork/index?activity_id=8${query}`)
const handedIn = () => line.calls.filter(({ path }) => path.endsWith('handle')).map(({ body }) => body)

test('a hand-in waits for its uploads and keeps their order; what follows a refused file is dropped', async () => {
  // Holds the uploads open so that the test can answer them one by one, in an order of its choice.
  const uploads = questions<unknown, unknown[]>()
  vi.spyOn(media, 'pick').mockResolvedValue(
    ['1.jpg', '2.jpg', '3.pdf', '4.jpg'].map((name): LocalFile => localFiles.add(new File([], name))),
  )
  vi.spyOn(memberRequest, 'upload').mockImplementation(uploads.ask)
  onTestFinished(() => void vi.restoreAllMocks())

  const work = await open()
  work.title = '晨光'
  work.form.values = { 拍摄日期: '2030-01-01' }
  void work.files.add()
  await vi.waitUntil(() => work.files.isUploading)
  // Four files were picked and the third is refused, so the first two go up and 4.jpg is dropped
  // though it is an image.
  expect([uploads.asked.length, notices.toast?.text]).toEqual([2, '请上传图片类型的附件'])

  void work.submit()
  // The second upload is answered first; Promise.all still puts 1.jpg before 2.jpg in the list.
  await uploads.asked[1]!.answer([{ path: 'work/2.jpg', url: '' }])
  expect(handedIn()).toEqual([])
  await uploads.asked[0]!.answer([{ path: 'work/1.jpg', url: '' }])
  await vi.waitFor(() => expect(handedIn()).toMatchObject([{ content: ['work/1.jpg', 'work/2.jpg'] }]))
})

test('a changed work brings back the value of a field that has a key of its own', async () => {
  // The work below is stored under the field's name, while the form must give the value back under
  // the key.
  storage.set('upload_work_set', { work_type: 'image', fields: [{ key: 'shot_on', name: '拍摄日期' }] })
  await activityApi.handle({
    activity_id: 8,
    title: '晨光',
    content: ['1.jpg'],
    fields: { 拍摄日期: '元旦' },
  })
  const [{ id } = { id: 0 }] = (await activityApi.getStageInfo({ activity_id: 8 })).works!

  const work = await open(`&work_id=${id}`)
  await vi.waitUntil(() => work.ready.value)
  expect(work.form.submit()).toEqual({ shot_on: '元旦' })
})

test('a changed work names the files that it holds already, and cuts no text', async () => {
  // The note has a slash in it but is text and must stay whole; the last value is the path of a
  // file and is sent as its bare name.
  const fields = { 拍摄日期: '2030-01-01', 创作手记: '光圈 f/2.8', 肖像授权书: 'work/a/许可.pdf' }
  await activityApi.handle({ activity_id: 8, title: '晨光', content: ['work/a/1.jpg'], fields })
  const [{ id } = { id: 0 }] = (await activityApi.getStageInfo({ activity_id: 8 })).works!
  const before = await activityApi.getWorkById({ id, activity_id: 8 })

  const work = await open(`&work_id=${id}`)
  await vi.waitUntil(() => work.ready.value)
  void work.submit()
  await vi.waitUntil(() => notices.toast?.text === '提交成功')
  // Entry 0 is the hand-in that the test made itself.
  expect(handedIn()[1]).toMatchObject({ content: ['1.jpg'], fields: { ...fields, 肖像授权书: '许可.pdf' } })
  expect(await activityApi.getWorkById({ id, activity_id: 8 })).toEqual({ ...before, modify_times: 1 })
})

test('a change whose answer was lost isn’t sent again, also once a later step is current', async () => {
  const fields = { 拍摄日期: '2030-01-01' }
  await activityApi.handle({ activity_id: 8, title: '晨光', content: ['1.jpg'], fields })
  const { works } = await activityApi.getStageInfo({ activity_id: 8 })
  const { users } = await activityApi.findActivityById(8)
  later = 60_000
  const work = await open(`&work_id=${works![0]!.id}&user_id=${users![0]!.id}`)
  await vi.waitUntil(() => work.ready.value)

  // Works once: the change is carried out, then answered with a 504, so the page can't tell that
  // it arrived. Clearing trouble first keeps the inner call from landing here again.
  line.trouble = async ({ path, body }) => {
    if (!path.endsWith('handle')) return
    line.trouble = () => {}
    await activityApi.handle(body as { activity_id: string })
    return refusal(504)
  }
  await work.submit().catch(() => {})
  const sent = handedIn().length
  void work.submit()
  await vi.waitUntil(() => notices.toast?.text === '提交成功')
  expect(handedIn()).toHaveLength(sent)
})

test('an article that was written on after a lost answer arrives whole, as a change of the same work', async () => {
  storage.set('upload_work_set', { work_type: 'article' })
  await activityApi.register({ activity_id: 6 })
  const work = await inPage(useWork, 'pages/activity/upload-artwork/index?activity_id=6&stage_id=603')
  work.title = '晨光'
  const restore = loseAnswers(line.studio, /handle/)
  // Both drafts arrive although their answers are lost: the first creates the work, the second is
  // change one, and the text sent after restore is change two.
  for (const content of ['<p>一</p>', '<p>一二</p>']) {
    work.article = content
    await work.submit().catch(() => {})
  }
  restore()
  work.article = '<p>一二三</p>'
  void work.submit()
  await vi.waitUntil(() => notices.toast)
  const { works } = await activityApi.getStageInfo({ activity_id: 6, stage_id: 603 })
  expect(works).toMatchObject([{ content: '<p>一二三</p>', modify_times: 2 }])
})

test('the blanks that begin a paragraph outlast the editor', async () => {
  await activityApi.register({ activity_id: 6 })
  // Two plain spaces become two no-break ones, and so does one ideographic space; the blank
  // between the paragraphs and the one in the class stay as they are.
  const content = '<p class="a b">  两格 开头</p> <p>\u3000<b>一格</b></p>'
  await activityApi.handle({ activity_id: 6, stage_id: 603, title: '晨光', content })
  const [{ id } = { id: 0 }] = (await activityApi.getStageInfo({ activity_id: 6, stage_id: 603 })).works!
  const work = await inPage(useWork, `pages/activity/upload-artwork/index?activity_id=6&work_id=${id}`)
  await vi.waitFor(() =>
    expect(work.article).toBe('<p class="a b">\u00a0\u00a0两格 开头</p> <p>\u00a0\u00a0<b>一格</b></p>'),
  )
})
