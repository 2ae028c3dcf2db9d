// npm start: installs what is missing, then serves the app and the local studio on one port.
import { installPackages, run } from './install.js'

installPackages()
run('npx', ['vite', '--bypass-lock', ...process.argv.slice(2)])
