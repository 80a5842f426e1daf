import {createHash} from 'node:crypto'
import {existsSync, globSync, readFileSync, renameSync, rmSync, statSync, writeFileSync} from 'node:fs'
import {finishWeb} from './finishWeb.ts'
import {runOrExit} from './shell.ts'

const sources = [
  '{src,builds,resources,public}/**/*',
  'scripts/{buildWeb,finishWeb}*.ts',
  '{index.ts,app.config.ts,metro.config.js,tsconfig.json,package-lock.json}',
]

function fingerprint(slug: string) {
  const hash = createHash('sha256').update(slug)
  for (const file of globSync(sources).sort()) {
    if (statSync(file).isFile()) hash.update(file).update(readFileSync(file))
  }
  return hash.digest('hex')
}

/** Builds the web app of the build named by BUILD, unless it is up to date. Returns its folder. */
export async function buildWeb() {
  const slug = process.env.BUILD || 'vantilo'
  const folder = `dist/${slug}`
  const fingerprintFile = '.made-from'
  const currentFingerprint = fingerprint(slug)
  if (
    existsSync(`${folder}/${fingerprintFile}`) &&
    readFileSync(`${folder}/${fingerprintFile}`, 'utf8') === currentFingerprint
  )
    return folder

  console.log('Building the web app. This takes about a minute the first time.')
  // A running server must always find a complete build, so the new one replaces the old one by renaming.
  const [newFolder, oldFolder] = [`${folder}.next`, `${folder}.former`]
  for (const leftover of [newFolder, oldFolder]) rmSync(leftover, {recursive: true, force: true})
  await runOrExit('expo', ['export', '--platform', 'web', '--output-dir', newFolder], {env: {CI: '1'}, quiet: true})
  // Merges small scripts and splits the largest one, so that the app loads faster.
  finishWeb(newFolder)
  writeFileSync(`${newFolder}/${fingerprintFile}`, currentFingerprint)
  if (existsSync(folder)) renameSync(folder, oldFolder)
  renameSync(newFolder, folder)
  rmSync(oldFolder, {recursive: true, force: true})
  return folder
}
