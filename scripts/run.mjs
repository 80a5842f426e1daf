// Entry point of all commands: installs missing packages, then runs scripts/<command>.ts.
//
// This file runs with the Node that the developer has installed, which may be an older version. The commands run with
// the version that is among the packages. There is none for Intel Macs and Windows on ARM: there, the commands run with
// the installed version, too.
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
const hasNodePackage = existsSync(`${bin}/node`)
// Before 22.18, Node can't run TypeScript. Node 22 reports failures in tests that pass.
if (!hasNodePackage && Number.parseInt(process.versions.node, 10) < 24) {
  console.error(`Please install Node 24 or newer from https://nodejs.org: this is Node ${process.versions.node}.`)
  process.exit(1)
}
const child = spawn(hasNodePackage ? `${bin}/node` : process.execPath, [`${root}scripts/${command}.ts`, ...args], {
  cwd: root,
  stdio: 'inherit',
  // On Windows, commands from packages are .cmd files, which only a shell can start.
  shell: windows && hasNodePackage,
  env: {
    ...process.env,
    PATH: `${bin}${windows ? ';' : ':'}${process.env.PATH}`,
    // Hides a warning about ES modules in a package that doesn't declare them. The app's package.json doesn't, since
    // its configuration files are CommonJS.
    NODE_OPTIONS: '--disable-warning=MODULE_TYPELESS_PACKAGE_JSON',
    // Caches compiled code for later processes. This speeds up the tests, since each test file runs in a new process.
    NODE_COMPILE_CACHE: `${root}node_modules/.cache/node`,
    EXPO_NO_TELEMETRY: '1',
    EXPO_OFFLINE: '1',
    // Always set. Otherwise, the build for which android/ and ios/ were generated would be used.
    BUILD: BUILD || 'vantilo',
  },
})
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => child.kill(signal))
child.on('exit', code => process.exit(code ?? 1))
