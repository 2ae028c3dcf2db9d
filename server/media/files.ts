import { randomUUID } from 'node:crypto'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { mediaAt } from './playable.ts'
import { drawPicture } from './pictures/index.ts'

interface StoredFile {
  bytes: Uint8Array<ArrayBuffer>
  type: string
}

/** The object store: what members upload, and for every other path a picture, a sound or a film. */
export function files({ app, post }: Studio) {
  const uploaded = new Map<string, StoredFile>()

  async function keep(file: File, folder: string) {
    // The app shows files by the end of their address.
    const name = file.name.replace(/[^\p{L}\p{N}.-]+/gu, '_')
    const path = `${folder}/${randomUUID()}/${name}`
    uploaded.set(path, { bytes: new Uint8Array(await file.arrayBuffer()), type: file.type })
    return { path, url: `oss://${path}` }
  }

  post('file/upload', async ({ member, query, request }) => {
    const form = await request.formData()
    const sent = form.getAll('files[]').filter((file) => file instanceof File)
    if (!sent.length) refuse(422, 'NO_FILE', '请选择文件')
    return Promise.all(sent.map((file) => keep(file, `${query.bucket ?? 'default'}/${member.id}`)))
  })

  app.get('/oss/*', async ({ req }) => {
    const path = decodeURIComponent(new URL(req.url).pathname.split('/oss/')[1] ?? '')
    const file = uploaded.get(path) ?? (await mediaAt(path))
    if (file) return send(file, req.header('range'))
    return new Response(drawPicture(path, req.query('x-oss-process')), {
      headers: { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'max-age=3600' },
    })
  })

  return { keep }
}

/** Players ask for a file in pieces, and can't jump within one that comes whole. */
function send({ bytes, type }: StoredFile, range = ''): Response {
  const headers = {
    'Content-Type': type || 'application/octet-stream',
    'Accept-Ranges': 'bytes',
    'Cache-Control': 'max-age=3600',
    // A page that somebody uploads doesn't run as a part of the app.
    'Content-Security-Policy': 'sandbox',
  }
  const asked = /^bytes=(\d*)-(\d*)$/.exec(range)
  if (!asked) return new Response(bytes, { headers })
  const [, from = '', to = ''] = asked
  const start = from ? Number(from) : Math.max(0, bytes.length - Number(to))
  const end = Math.min(from && to ? Number(to) : Infinity, bytes.length - 1)
  if (start > end)
    return new Response(null, { status: 416, headers: { 'Content-Range': `bytes */${bytes.length}` } })
  return new Response(bytes.slice(start, end + 1), {
    status: 206,
    headers: { ...headers, 'Content-Range': `bytes ${start}-${end}/${bytes.length}` },
  })
}
