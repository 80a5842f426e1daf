import {buildWeb} from './buildWeb.ts'
import {findChromium} from './chromium.ts'
import {run} from './shell.ts'

// The order of what fails fastest. Node's test runner comes last: its closing lines tell how it went.
try {
  await run('tsc', ['--noEmit'])
  await run('biome', ['ci', '.'])
  await run('jest', [])
  const env = {WEB: await buildWeb(), CHROMIUM: findChromium()}
  await run('node', ['--test', 'server/**/*.test.ts', 'journeys/**/*.test.ts'], {env})
} catch (error) {
  console.error(error instanceof Error ? error.message : error)
  process.exitCode = 1
}
