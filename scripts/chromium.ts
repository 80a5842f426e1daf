import {execFileSync, spawnSync} from 'node:child_process'
import {accessSync, constants} from 'node:fs'
import {delimiter, join} from 'node:path'

/**
 * The packages that contain Chromium, the best one first: the browser without its user interface needs half the
 * processor time. Not every system offers it.
 */
const packages = ['chromium-headless-shell', 'chromium']
const names = [...packages, 'chromium-browser', 'google-chrome', 'google-chrome-stable']

function findOnPath(program: string) {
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

/**
 * Returns the path of Chromium: the one set by CHROMIUM, or else an installed one. On Debian, root installs it if it is
 * missing.
 */
export function findChromium(): string {
  const found = process.env.CHROMIUM ?? names.map(findOnPath).find(Boolean)
  if (found) return found
  if (process.getuid?.() === 0 && findOnPath('apt-get')) {
    console.log('Installing Chromium for the browser tests.')
    const env = {...process.env, DEBIAN_FRONTEND: 'noninteractive'}
    execFileSync('apt-get', ['update', '-qq'], {stdio: 'inherit', env})
    for (const name of packages) {
      spawnSync('apt-get', ['install', '-y', '-qq', name], {stdio: ['ignore', 'ignore', 'inherit'], env})
      const installed = findOnPath(name)
      if (installed) return installed
    }
  }
  throw new Error('The browser tests need Chromium: install it, or set CHROMIUM to where it is.')
}
