import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Duplex } from 'node:stream'
import { getRequestListener } from '@hono/node-server'
import type { PreviewServer, Plugin, ViteDevServer } from 'vite'
import { WebSocketServer } from 'ws'
import { socket } from './socket.ts'
import { createStudio } from './studio.ts'

/** Serves the studio beside the app, on the same port, in development and in the preview of a build. */
export function studioServer(): Plugin {
  function serve({ middlewares, httpServer }: ViteDevServer | PreviewServer) {
    // Each journey through the app brings a cookie of its own, and so has the studio to itself.
    const studios = new Map<string, ReturnType<typeof createStudio>>()
    function studioOf({ headers }: IncomingMessage) {
      const name = /\bstudio=([\w-]+)/.exec(headers.cookie ?? '')?.[1] ?? ''
      const studio = studios.get(name) ?? createStudio()
      // The one that was asked last stands last; those of journeys long over are let go.
      studios.delete(name)
      studios.set(name, studio)
      if (studios.size > 50) studios.delete([...studios.keys()].find(Boolean)!)
      return studio
    }

    middlewares.use((request: IncomingMessage, response: ServerResponse, next: () => void) => {
      if (!request.url?.startsWith('/api/')) return next()
      void getRequestListener(studioOf(request).app.fetch, { overrideGlobalObjects: false })(
        request,
        response,
      )
    })

    const sockets = new WebSocketServer({ noServer: true })
    // Vite's own socket stands on another path and is left to Vite.
    httpServer?.on('upgrade', (request: IncomingMessage, stream: Duplex, head: Buffer) => {
      const { pathname, searchParams } = new URL(request.url ?? '', 'http://studio')
      if (pathname !== '/api/socket') return
      sockets.handleUpgrade(request, stream, head, (line) => {
        const app = studioOf(request)
          .use(socket)
          .connect(
            searchParams.get('token') ?? '',
            (text) => line.send(text),
            `http://${request.headers.host}`,
          )
        if (!app) return line.close(4401, 'UNAUTHORIZED')
        line.on('message', (data) => app.receive(String(data)))
        line.on('close', app.close)
      })
    })
  }
  return { name: 'studio-server', configureServer: serve, configurePreviewServer: serve }
}
