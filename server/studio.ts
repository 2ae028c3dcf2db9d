import { Hono } from 'hono'

/** The studio's server in memory: a plain function from request to response. */
export function createStudio() {
  const app = new Hono().basePath('/api')
  return { app }
}
