// Every command of the project begins here, on whatever Node the machine has: it installs what is missing and hands
// over to scripts/<command>.ts on the project's own Node.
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
const child = spawn(`${bin}/node`, [`${root}scripts/${command}.ts`, ...args], {
  cwd: root,
  stdio: 'inherit',
  shell: windows,
  env: {
    ...process.env,
    PATH: `${bin}${windows ? ';' : ':'}${process.env.PATH}`,
    // Settings and records are shared with the app, whose package can't be of Node's module kind.
    NODE_OPTIONS: '--disable-warning=MODULE_TYPELESS_PACKAGE_JSON',
    // What Node has compiled is there at the next start. Each test file is a start.
    NODE_COMPILE_CACHE: `${root}node_modules/.cache/node`,
    EXPO_NO_TELEMETRY: '1',
    EXPO_OFFLINE: '1',
    // Also beside a native project of another build.
    BUILD: BUILD || 'vantilo',
  },
})
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => child.kill(signal))
child.on('exit', code => process.exit(code ?? 1))
