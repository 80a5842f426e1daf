import {existsSync, statSync} from 'node:fs'
import {availableParallelism} from 'node:os'
import {relative} from 'node:path'
import {buildWeb} from './buildWeb.ts'
import {findChromium} from './chromium.ts'
import {run} from './shell.ts'

/** Files and folders, however the shell has completed them. */
const named = process.argv.slice(2).map(path => relative('.', path).replaceAll('\\', '/'))
const wanted = named.length ? named : ['src', 'server', 'journeys']
/** Whose runner each needs follows from where it stands. */
const below = (folder: string) => wanted.filter(path => `${path}/`.startsWith(`${folder}/`))
const isFolder = (path: string) => existsSync(path) && statSync(path).isDirectory()
const isKnown = (path: string) =>
  /^(src|server|journeys)(\/|$)/.test(path) && (isFolder(path) || (existsSync(path) && /\.test\.tsx?$/.test(path)))

// The order of what fails fastest. Node's test runner comes last: its closing lines tell how it went.
try {
  const unknown = wanted.filter(path => !isKnown(path))
  if (unknown.length) {
    throw new Error(`There are no tests at ${unknown.join(', ')}. Name some as in: npm test -- journeys/shop.test.ts`)
  }
  const [modules, servers, journeys] = [below('src'), below('server'), below('journeys')]

  if (!named.length) {
    await run('tsc', ['--noEmit'])
    await run('biome', ['ci', '.'])
  }
  if (modules.length) await run('jest', named.length ? modules : [])
  const env = journeys.length ? {WEB: await buildWeb(), CHROMIUM: findChromium()} : undefined
  // A journey keeps its browser and its server busy. With more of them at once than there is room for, pages get slow.
  const atOnce = `--test-concurrency=${Math.ceil(availableParallelism() / 2)}`
  const files = [...servers, ...journeys].map(path => (isFolder(path) ? `${path}/**/*.test.ts` : path))
  if (files.length) await run('node', ['--test', atOnce, ...files], {env})
} catch (error) {
  console.error(error instanceof Error ? error.message : error)
  process.exitCode = 1
}
