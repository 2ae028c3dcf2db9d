// npm test: everything that says whether the app works, on a new machine too.
import { installChromium, installPackages, run } from './install.js'

installPackages()
installChromium()
for (const step of ['lint', 'types', 'unit', 'weigh', 'journeys']) {
  console.log(`\n— ${step}`)
  run('npm', ['run', '--silent', step])
}
