/*
 * Checks uploads one by one, all at once and in turn, for a logged-in member. Stored files are
 * fetched back from their addresses, so the tests compare contents and not just answers. Failures
 * come from a file whose path leads nowhere, or from a transport that answers 401.
 */
import { expect, onTestFinished, test } from 'vitest'
import { localFiles } from '@/platform/files'
import { replaceTransport } from '@/shell/http'
import { notices } from '@/shell/notices'
import { ums } from '@/ums'
import { toOssUrl } from '@/utils/pictures'
import { member, useStudio } from '../../../tests/studio'
import { useUpload } from './use-upload'

/**
 * The content of each file is its own name, so the text fetched back tells which file was stored.
 */
const picked = (name: string) => localFiles.add(new File([name], name, { type: 'image/png' }))

async function logIn() {
  const studio = useStudio()
  await ums.authService.login(member(1))
  return studio
}

test('an uploaded file can be seen at its address', async () => {
  const { app } = await logIn()
  const { path, url, name } = await useUpload().upLoadFile(picked('a.png'), 'moment')
  expect(path).toMatch(/^moment\//)
  expect(url).toBe(toOssUrl(path))
  expect(url.endsWith(`/${name}`)).toBe(true)
  expect(await (await app.request(url)).text()).toBe('a.png')
})

test('several keep their order, and those that fail are told and left out', async () => {
  const { app } = await logIn()
  const gone = { ...picked('gone.png'), path: 'blob:made-up' }
  // Each answer is stored at its picked index, so the failure leaves a gap at 1 that is filtered
  // out at the end.
  const files = await useUpload().uploadAll([picked('1.png'), gone, picked('2.png')])
  const contents = files.map(async ({ url }) => (await app.request(url)).text())
  expect(await Promise.all(contents)).toEqual(['1.png', '2.png'])
  expect(notices.toast?.text).toBe('上传失败')
})

test('in turn, the files after one that fails still go up', async () => {
  const { app } = await logIn()
  const gone = { ...picked('gone.png'), path: 'blob:made-up' }
  const urls: string[] = []
  await useUpload().uploadInTurn([picked('1.png'), gone, picked('2.png')], 'moment', ({ url }) =>
    urls.push(url),
  )
  expect(await Promise.all(urls.map(async (url) => (await app.request(url)).text()))).toEqual([
    '1.png',
    '2.png',
  ])
})

test('in turn, nothing more goes up once the session has ended', async () => {
  await logIn()
  const sent = new Set<string>()
  // `replaceTransport` hands back a callback, which runs when the test ends, even if it fails.
  onTestFinished(
    replaceTransport(async (_url, { body }) => {
      // A set notes a file once, however often its request is sent.
      if (body instanceof FormData) sent.add((body.get('files[]') as File).name)
      return Response.json({}, { status: 401 })
    }),
  )
  await useUpload().uploadInTurn([picked('1.png'), picked('2.png')], 'moment', () => {})
  // The first 401 ends the login, and the loop stops when it finds the member logged out; a
  // failure with the login intact would go on to `2.png`.
  expect([...sent]).toEqual(['1.png'])
})
