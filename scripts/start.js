// npm start [-- --host]: installs what is missing, then serves the app and the local studio on one port.
import { installPackages } from './install.js'

installPackages()
const { createServer } = await import('vite')
const server = await createServer({ server: { host: process.argv.includes('--host') } })
await server.listen().catch(({ message }) => {
  console.error(
    `${message}, perhaps by this app itself. To use another: PORT=${server.config.server.port + 1} npm start`,
  )
  process.exit(1)
})
server.printUrls()
