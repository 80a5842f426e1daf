import {existsSync, globSync, mkdtempSync, rmSync, statSync} from 'node:fs'
import {availableParallelism, tmpdir} from 'node:os'
import {join, relative} from 'node:path'
import {finished} from 'node:stream/promises'
import {run as runTests} from 'node:test'
import {spec} from 'node:test/reporters'
import {buildWeb} from './buildWeb.ts'
import {findChromium} from './chromium.ts'
import {mustUseLocalBackend} from './mustUseLocalBackend.ts'
import {runOrExit} from './shell.ts'

/** Files and folders from the command line, with normalized paths. */
const requestedPaths = process.argv.slice(2).map(path => relative('.', path).replaceAll('\\', '/'))
const selected = requestedPaths.length ? requestedPaths : ['src', 'server', 'journeys']
const selectedIn = (folder: string) => selected.filter(path => `${path}/`.startsWith(`${folder}/`))
const isFolder = (path: string) => existsSync(path) && statSync(path).isDirectory()
const hasTests = (path: string) =>
  /^(src|server|journeys)(\/|$)/.test(path) && (isFolder(path) || (existsSync(path) && /\.test\.tsx?$/.test(path)))

/** Sorts the longest files first. If one of them started last, all other cores would wait for it at the end. */
const longestFirst = (files: string[]) => files.toSorted((a, b) => statSync(b).size - statSync(a).size)

/**
 * Runs the files with Node's test runner, in at most `maxProcesses` processes. Returns the failed files with the names
 * of their failed tests.
 */
async function runFiles(files: string[], maxProcesses: number) {
  const failed = new Map<string, string[]>()
  if (files.length === 0) return failed
  let tests: string[] = []
  const concurrency = Math.min(maxProcesses, files.length)
  // Each process runs `testWorker.ts`, which runs the test files that no other process has started. To claim a file, a
  // process makes a folder in `claimsFolder`.
  const claimsFolder = mkdtempSync(join(tmpdir(), 'vantilo-tests-'))
  const events = runTests({
    files: Array<string>(concurrency).fill('scripts/testWorker.ts'),
    concurrency,
    argv: [claimsFolder, ...files],
  })
  events.on('test:fail', ({name, nesting}) => {
    // `testWorker.ts` runs each file as an outer test, which contains the file's own tests. The outer test has the
    // nesting 0, and is reported after its own tests.
    if (nesting > 0) return tests.push(name)
    failed.set(name, tests)
    tests = []
  })
  const report = events.compose(new spec())
  report.pipe(process.stdout, {end: false})
  await finished(report)
  rmSync(claimsFolder, {recursive: true})
  return failed
}

await mustUseLocalBackend()

// The fastest checks run first. Node's test runner runs last, so that its summary is at the end of the output.
try {
  const unknown = selected.filter(path => !hasTests(path))
  if (unknown.length) {
    throw new Error(`There are no tests at ${unknown.join(', ')}. Name some as in: npm test -- journeys/shop.test.ts`)
  }
  const [unitTests, serverTests, endToEndTests] = [selectedIn('src'), selectedIn('server'), selectedIn('journeys')]

  if (!requestedPaths.length) {
    await Promise.all([runOrExit('tsc', ['--noEmit'], {quiet: true}), runOrExit('biome', ['ci', '.'], {quiet: true})])
  }
  const unitTestRun = unitTests.length ? runOrExit('jest', requestedPaths.length ? unitTests : []) : undefined
  if (endToEndTests.length) {
    process.env.CHROMIUM = findChromium()
    process.env.WEB = await buildWeb()
  }
  await unitTestRun

  const files = [...serverTests, ...endToEndTests].flatMap(path =>
    isFolder(path) ? globSync(`${path}/**/*.test.ts`) : path,
  )
  // End-to-end tests use a whole core most of the time. With more of them in parallel, pages become slow.
  const failed = await runFiles(longestFirst(files), availableParallelism())
  // A browser can be too slow on a busy machine. If a full run fails only in one or two files of end-to-end tests,
  // these run again, alone.
  const paths = [...failed.keys()]
  const canRetry = !requestedPaths.length && failed.size <= 2 && paths.every(path => path.startsWith('journeys'))
  if (failed.size && canRetry) {
    console.log(`\nFailed in the full run. Running once more, alone: ${paths.join(', ')}\n`)
    if ((await runFiles(paths, 1)).size) process.exitCode = 1
    const failures = [...failed].map(([path, names]) => `\n  ${path}: ${names.join('; ')}`)
    console.log(
      `\nFailed in the first run. Tests that passed in the second one are flaky: please fix them.${failures.join('')}`,
    )
  } else if (failed.size) process.exitCode = 1
} catch (error) {
  console.error(error instanceof Error ? error.message : error)
  process.exitCode = 1
}
