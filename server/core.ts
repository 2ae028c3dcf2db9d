import dayjs from 'dayjs'
import { Hono, type HonoRequest } from 'hono'
import { envelope, Refusal, refuse } from './answers.ts'
import type { Member } from './account/data/members.ts'
import { leanAnswer } from './lean.ts'
import { sessions } from './account/sessions.ts'

/**
 * How the studio answers: with all that it has, without what is optional, with nothing, or with a gateway's error.
 * The real one does each of these at times.
 */
export type Manner = 'full' | 'lean' | 'empty' | 'down'

/** What lets a member in is answered even by a studio that is empty or down: else no page of theirs would open. */
const waysIn =
  /^(demo|ums|im|publish)\/|^(moment\/user\/member\/detail|platform\/member\/member\/detail|crm\/partner\/partner\/index|crm\/config\/detail|card\/member\/card\/can-consume)$|\/get-role$/

export interface StudioOptions {
  manner?: Manner
  /** Seconds that an access token lives. */
  tokenLifetime?: number
  /** The clock, in ms. */
  now?: () => number
  /** Told of crashes, and once of each path that no area serves. */
  report?: (line: unknown) => void
}

/** One request, as an area sees it. Outside input: every field may be missing. */
export interface Call<Body> {
  query: Record<string, string | undefined>
  body: Partial<Body>
  /** Who asks. Whoever reads it has checked the token: without a valid one the answer is 401. */
  readonly member: Member
  /** Who asks, on pages that are open to visitors too. */
  readonly viewer: Member | undefined
  token: string
  request: HonoRequest
}

type Serve = <Body = Record<string, unknown>>(
  path: string,
  /** Gives the record or list to answer with, nothing when there is none, or a Response of its own. */
  answer: (call: Call<Body>) => unknown,
) => void

/** A part of the server: registers its paths, keeps its state, and hands back what other areas may use. */
export type Area<T = unknown> = (studio: Studio) => T

export interface Studio {
  app: Hono
  get: Serve
  post: Serve
  delete: Serve
  /** What another area hands back; each is made once. */
  use<T>(area: Area<T>): T
  now(): number
  /** The day so many days from today, "2030-01-31"; with a time such as "18:30" that moment of it. */
  day(offset: number, time?: string): string
  manner: Manner
  tokenLifetime: number
  report(line: unknown): void
}

export function createCore(options: StudioOptions = {}): Studio {
  const { manner = 'full', tokenLifetime = 7200, now = Date.now, report = console.error } = options
  const app = new Hono().basePath('/api')
  const made = new Map<Area, unknown>()

  const serve =
    (method: string): Serve =>
    (path, answer) =>
      app.on(method, `/${path}`, async (context) => {
        const request = context.req
        const isStaged = !waysIn.test(path)
        if (isStaged && studio.manner === 'down') return new Response('Bad Gateway', { status: 502 })
        const isJson = request.header('content-type')?.includes('json')
        const token = request.header('authorization')?.replace(/^Bearer /, '') ?? ''
        const result = await answer({
          query: readQuery(request.query()),
          body: (isJson && (await request.json().catch(() => null))) || {},
          token,
          request,
          get viewer() {
            return studio.use(sessions).memberOf(token)
          },
          get member() {
            return this.viewer ?? refuse(401, 'UNAUTHORIZED', '请先登录')
          },
        })
        if (result instanceof Response) return result
        if (isStaged && studio.manner === 'empty') return reply(request, envelope(null))
        const isLean = isStaged && studio.manner === 'lean'
        return reply(request, envelope(isLean ? leanAnswer(path, result) : result))
      })

  const studio: Studio = {
    app,
    get: serve('GET'),
    post: serve('POST'),
    delete: serve('DELETE'),
    use<T>(area: Area<T>) {
      if (!made.has(area)) made.set(area, area(studio))
      return made.get(area) as T
    },
    now,
    day: (offset, time) => dayjs(now()).add(offset, 'day').format('YYYY-MM-DD') + (time ? ` ${time}:00` : ''),
    manner,
    tokenLifetime,
    report,
  }

  answerFailures(app, report)
  return studio
}

function answerFailures(app: Hono, report: (line: unknown) => void) {
  const missing = new Set<string>()
  app.notFound(({ req }) => {
    const line = `No area serves ${req.method} ${req.path}`
    if (!missing.has(line)) report(line)
    missing.add(line)
    return reply(req, { code: 'NOT_FOUND', message: '接口不存在' }, 404)
  })
  app.onError((error, { req }) => {
    if (error instanceof Refusal) {
      const { status, code, message, more } = error
      return reply(req, { code, message, ...more }, status)
    }
    report(error)
    return reply(req, { code: 'SERVER_ERROR', message: '服务器开小差了' }, 500)
  })
}

/** Data names files of the object store "oss://course/1.jpg"; the app gets the address that it can load. */
function reply(request: HonoRequest, body: object, status = 200) {
  const store = `${new URL(request.url).origin}/api/oss/`
  const text = JSON.stringify(body).replaceAll('oss://', store)
  return new Response(text, { status, headers: { 'Content-Type': 'application/json' } })
}

/** The app sends the words null and undefined where it has no value, such as a studio's id. */
function readQuery(query: Record<string, string>) {
  return Object.fromEntries(Object.entries(query).filter(([, value]) => !/^(null|undefined)$/.test(value)))
}
