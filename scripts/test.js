// npm test: everything that says whether the app works, on a new machine too.
import { exec } from 'node:child_process'
import { installChromium, installPackages, run } from './install.js'

/** Says nothing until it is over, so that several can run side by side. Answers whether it passed. */
const check = (step) =>
  new Promise((done) =>
    exec(`npm run --silent ${step}`, { maxBuffer: Infinity }, (error, said, complained) => {
      console.log(`\n— ${step}${error ? ' failed' : ''}\n${said}${complained}`)
      done(!error)
    }),
  )

installPackages()
installChromium()

console.log('\nChecking lint, types and unit tests…')
const passed = await Promise.all(['lint', 'types', 'unit'].map(check))

if (passed.every(Boolean)) {
  for (const step of ['weigh', 'journeys']) {
    console.log(`\n— ${step}`)
    run('npm', ['run', '--silent', step])
  }
} else {
  process.exitCode = 1
}
