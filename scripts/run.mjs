// Entry point of all commands: installs missing packages, then runs scripts/<command>.ts. The project has its own
// version of Node in its packages. Only Intel Macs and Windows on ARM use the installed one, since the package doesn't
// support them. This file itself has to run with any version.
import {spawn, spawnSync} from 'node:child_process'
import {existsSync, readFileSync} from 'node:fs'
import {fileURLToPath} from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
const windows = process.platform === 'win32'

const packagesIn = file => (existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')).packages : {})

function isInstalled() {
  const installed = packagesIn(`${root}node_modules/.package-lock.json`)
  return Object.entries(packagesIn(`${root}package-lock.json`)).every(
    ([path, {version, optional, link}]) => !path || optional || link || installed[path]?.version === version,
  )
}

if (!isInstalled()) {
  console.log('Installing what the project needs. This takes about a minute, once.')
  const {status} = spawnSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: root,
    stdio: 'inherit',
    shell: windows,
  })
  if (status !== 0) {
    console.error('The packages could not be installed: `npm ci` says why above.')
    process.exit(1)
  }
}

const {BUILD} = process.env
if (BUILD && !existsSync(`${root}builds/${BUILD}/build.ts`)) {
  console.error(`BUILD names a folder of builds, and there is no "${BUILD}".`)
  process.exit(1)
}

const [command, ...args] = process.argv.slice(2)
const bin = `${root}node_modules/.bin`
const hasOwnNode = existsSync(`${bin}/node`)
// Before 22.18, Node can't run TypeScript. Node 22 reports failures in tests that pass.
if (!hasOwnNode && Number.parseInt(process.versions.node, 10) < 24) {
  console.error(`Please install Node 24 or newer from https://nodejs.org: this is Node ${process.versions.node}.`)
  process.exit(1)
}
const child = spawn(hasOwnNode ? `${bin}/node` : process.execPath, [`${root}scripts/${command}.ts`, ...args], {
  cwd: root,
  stdio: 'inherit',
  // On Windows, commands from packages are .cmd files, which only a shell can start.
  shell: windows && hasOwnNode,
  env: {
    ...process.env,
    PATH: `${bin}${windows ? ';' : ':'}${process.env.PATH}`,
    // Settings and types are shared with the app, whose package.json can't declare ES modules.
    NODE_OPTIONS: '--disable-warning=MODULE_TYPELESS_PACKAGE_JSON',
    // Caches compiled code between starts. Each test file is a start.
    NODE_COMPILE_CACHE: `${root}node_modules/.cache/node`,
    EXPO_NO_TELEMETRY: '1',
    EXPO_OFFLINE: '1',
    // Set explicitly, because native projects of another build would otherwise select that one.
    BUILD: BUILD || 'vantilo',
  },
})
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => child.kill(signal))
child.on('exit', code => process.exit(code ?? 1))
