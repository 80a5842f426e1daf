import {createHash} from 'node:crypto'
import {existsSync, globSync, readFileSync, statSync, writeFileSync} from 'node:fs'
import {finishWeb} from './finishWeb.ts'
import {run} from './shell.ts'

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

/** Makes the web app of the build named by BUILD, unless it stands already. Tells where. */
export async function buildWeb() {
  const slug = process.env.BUILD || 'vantilo'
  const folder = `dist/${slug}`
  const stamp = `${folder}/.made-from`
  const now = fingerprint(slug)
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === now) return folder

  console.log('Building the web app. This takes about a minute the first time.')
  await run('expo', ['export', '--platform', 'web', '--output-dir', folder], {env: {CI: '1'}, quiet: true})
  finishWeb(folder)
  writeFileSync(stamp, now)
  return folder
}
