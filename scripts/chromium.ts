import {execFileSync, spawnSync} from 'node:child_process'
import {accessSync, constants} from 'node:fs'
import {delimiter, join} from 'node:path'

/** The first is the same browser without its window: it takes half the work. Not every system has it. */
const packages = ['chromium-headless-shell', 'chromium']
const names = [...packages, 'chromium-browser', 'google-chrome', 'google-chrome-stable']

function onPath(program: string) {
  return String(process.env.PATH)
    .split(delimiter)
    .map(folder => join(folder, program))
    .find(file => {
      try {
        accessSync(file, constants.X_OK)
        return true
      } catch {
        return false
      }
    })
}

/** The machine's own Chromium, installed first where Debian's package manager may. CHROMIUM names another. */
export function findChromium(): string {
  const found = process.env.CHROMIUM ?? names.map(onPath).find(Boolean)
  if (found) return found
  if (process.getuid?.() === 0 && onPath('apt-get')) {
    console.log('Installing Chromium for the browser tests.')
    const env = {...process.env, DEBIAN_FRONTEND: 'noninteractive'}
    execFileSync('apt-get', ['update', '-qq'], {stdio: 'inherit', env})
    for (const name of packages) {
      spawnSync('apt-get', ['install', '-y', '-qq', name], {stdio: ['ignore', 'ignore', 'inherit'], env})
      const installed = onPath(name)
      if (installed) return installed
    }
  }
  throw new Error('The browser tests need Chromium: install it, or set CHROMIUM to where it is.')
}
