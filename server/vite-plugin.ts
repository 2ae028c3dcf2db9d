import type { IncomingMessage, ServerResponse } from 'node:http'
import { getRequestListener } from '@hono/node-server'
import type { Connect, Plugin } from 'vite'
import { createStudio } from './studio.ts'

/** Serves the studio beside the app, on the same port, in development and in the preview of a build. */
export function studioServer(): Plugin {
  function serve({ middlewares }: { middlewares: Connect.Server; httpServer: unknown }) {
    const studio = createStudio()
    const answer = getRequestListener(studio.app.fetch, { overrideGlobalObjects: false })
    middlewares.use((request: IncomingMessage, response: ServerResponse, next: () => void) => {
      if (request.url?.startsWith('/api/')) void answer(request, response)
      else next()
    })
  }
  return { name: 'studio-server', configureServer: serve, configurePreviewServer: serve }
}
