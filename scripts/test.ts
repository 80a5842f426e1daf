import {availableParallelism} from 'node:os'
import {buildWeb} from './buildWeb.ts'
import {findChromium} from './chromium.ts'
import {run} from './shell.ts'

const named = process.argv.slice(2)
const everything = ['src/', 'server/**/*.test.ts', 'journeys/**/*.test.ts']
const wanted = named.length ? named : everything
/** Whose runner each file needs follows from where it stands. */
const below = (folder: string) => wanted.filter(file => file.startsWith(`${folder}/`))

// The order of what fails fastest. Node's test runner comes last: its closing lines tell how it went.
try {
  const [modules, servers, journeys] = [[...below('src'), ...below('builds')], below('server'), below('journeys')]
  const unknown = wanted.filter(file => ![...modules, ...servers, ...journeys].includes(file))
  if (unknown.length) throw new Error(`Tests stand in src, server and journeys, not at ${unknown.join(', ')}.`)

  if (!named.length) {
    await run('tsc', ['--noEmit'])
    await run('biome', ['ci', '.'])
  }
  if (modules.length) await run('jest', named.length ? modules : [])
  const env = journeys.length ? {WEB: await buildWeb(), CHROMIUM: findChromium()} : undefined
  // A journey keeps its browser and its server busy. With more of them at once than there is room for, pages get slow.
  const atOnce = `--test-concurrency=${Math.ceil(availableParallelism() / 2)}`
  if (servers.length || journeys.length) await run('node', ['--test', atOnce, ...servers, ...journeys], {env})
} catch (error) {
  console.error(error instanceof Error ? error.message : error)
  process.exitCode = 1
}
