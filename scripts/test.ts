import {existsSync, globSync, mkdtempSync, rmSync, statSync} from 'node:fs'
import {availableParallelism, tmpdir} from 'node:os'
import {join, relative} from 'node:path'
import {finished} from 'node:stream/promises'
import {run as runTests} from 'node:test'
import {spec} from 'node:test/reporters'
import {buildWeb} from './buildWeb.ts'
import {findChromium} from './chromium.ts'
import {mustBeLocal} from './mustBeLocal.ts'
import {run} from './shell.ts'

/** Files and folders from the command line, with normalized paths. */
const named = process.argv.slice(2).map(path => relative('.', path).replaceAll('\\', '/'))
const selected = named.length ? named : ['src', 'server', 'journeys']
/** The first folder of a path determines its test runner. */
const below = (folder: string) => selected.filter(path => `${path}/`.startsWith(`${folder}/`))
const isFolder = (path: string) => existsSync(path) && statSync(path).isDirectory()
const isKnown = (path: string) =>
  /^(src|server|journeys)(\/|$)/.test(path) && (isFolder(path) || (existsSync(path) && /\.test\.tsx?$/.test(path)))

/** Starts long files first, so that no core has to wait for one at the end. */
const longestFirst = (files: string[]) => files.toSorted((a, b) => statSync(b).size - statSync(a).size)

/**
 * Runs the files with Node's test runner in at most `most` processes. Returns the failed files with their failed tests.
 */
async function runFiles(files: string[], most: number) {
  const failed = new Map<string, string[]>()
  if (files.length === 0) return failed
  let tests: string[] = []
  const concurrency = Math.min(most, files.length)
  const claims = mkdtempSync(join(tmpdir(), 'vantilo-tests-'))
  const events = runTests({
    files: Array<string>(concurrency).fill('scripts/testWorker.ts'),
    concurrency,
    argv: [claims, ...files],
  })
  events.on('test:fail', ({name, nesting}) => {
    if (nesting > 0) return tests.push(name)
    failed.set(name, tests)
    tests = []
  })
  const report = events.compose(new spec())
  report.pipe(process.stdout, {end: false})
  await finished(report)
  rmSync(claims, {recursive: true})
  return failed
}

await mustBeLocal()

// The fastest checks run first. Node's test runner runs last, so that its summary is at the end of the output.
try {
  const unknown = selected.filter(path => !isKnown(path))
  if (unknown.length) {
    throw new Error(`There are no tests at ${unknown.join(', ')}. Name some as in: npm test -- journeys/shop.test.ts`)
  }
  const [modules, servers, journeys] = [below('src'), below('server'), below('journeys')]

  if (!named.length) {
    await Promise.all([run('tsc', ['--noEmit'], {quiet: true}), run('biome', ['ci', '.'], {quiet: true})])
  }
  const tested = modules.length ? run('jest', named.length ? modules : []) : undefined
  if (journeys.length) {
    process.env.CHROMIUM = findChromium()
    process.env.WEB = await buildWeb()
  }
  await tested

  const files = [...servers, ...journeys].flatMap(path => (isFolder(path) ? globSync(`${path}/**/*.test.ts`) : path))
  // End-to-end tests use a whole core most of the time. With more of them in parallel, pages become slow.
  const failed = await runFiles(longestFirst(files), availableParallelism())
  // A browser can be too slow on a busy machine. If only one or two end-to-end tests of a full run fail, they run
  // again, alone.
  const paths = [...failed.keys()]
  const mayBeLate = !named.length && failed.size <= 2 && paths.every(path => path.startsWith('journeys'))
  if (failed.size && mayBeLate) {
    console.log(`\nFailed in the full run. Running once more, alone: ${paths.join(', ')}\n`)
    if ((await runFiles(paths, 1)).size) process.exitCode = 1
    const late = [...failed].map(([path, names]) => `\n  ${path}: ${names.join('; ')}`)
    console.log(
      `\nFailed in the first run. Tests that passed in the second one are flaky: please fix them.${late.join('')}`,
    )
  } else if (failed.size) process.exitCode = 1
} catch (error) {
  console.error(error instanceof Error ? error.message : error)
  process.exitCode = 1
}
