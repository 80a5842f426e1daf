import {existsSync, mkdtempSync, readFileSync, statSync} from 'node:fs'
import {availableParallelism, tmpdir} from 'node:os'
import {join, relative} from 'node:path'
import {buildWeb} from './buildWeb.ts'
import {findChromium} from './chromium.ts'
import {mustBeLocal} from './mustBeLocal.ts'
import {run} from './shell.ts'

/** Files and folders, however the shell has completed them. */
const named = process.argv.slice(2).map(path => relative('.', path).replaceAll('\\', '/'))
const wanted = named.length ? named : ['src', 'server', 'journeys']
/** Whose runner each needs follows from where it stands. */
const below = (folder: string) => wanted.filter(path => `${path}/`.startsWith(`${folder}/`))
const isFolder = (path: string) => existsSync(path) && statSync(path).isDirectory()
const isKnown = (path: string) =>
  /^(src|server|journeys)(\/|$)/.test(path) && (isFolder(path) || (existsSync(path) && /\.test\.tsx?$/.test(path)))

/** A browser can be late on a busy machine: of all tests, one or two journeys that fail are walked once more, alone. */
async function runAll(options: string[], env?: Record<string, string>) {
  const list = join(mkdtempSync(join(tmpdir(), 'vantilo-tests-')), 'failed')
  const reporters = [
    ...['--test-reporter=spec', '--test-reporter-destination=stdout'],
    ...['--test-reporter=./scripts/failedFiles.ts', `--test-reporter-destination=${list}`],
  ]
  if (await run('node', ['--test', ...reporters, ...options], {env, mayFail: true})) return
  const failed = [...new Set(readFileSync(list, 'utf8').trim().split('\n'))].map(path => relative('.', path))
  if (failed.length > 2 || !failed.every(path => path.startsWith('journeys'))) process.exit(1)
  console.log(`\nFailed among the others, and is tried once more: ${failed.join(', ')}\n`)
  await run('node', ['--test', '--test-concurrency=1', ...failed], {env})
}

await mustBeLocal()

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
  // Without a file, Node's runner would take all that it finds.
  if (named.length && files.length) await run('node', ['--test', atOnce, ...files], {env})
  if (!named.length) await runAll([atOnce, ...files], env)
} catch (error) {
  console.error(error instanceof Error ? error.message : error)
  process.exitCode = 1
}
