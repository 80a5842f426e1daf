// One of the processes that share the test files. It runs the next file that no other process has started.
import {mkdirSync} from 'node:fs'
import {join} from 'node:path'
import {test} from 'node:test'
import {pathToFileURL} from 'node:url'

const [claims = '', ...files] = process.argv.slice(2)

for (const [number, file] of files.entries()) {
  const isMine = mkdirSync(join(claims, String(number)), {recursive: true})
  if (isMine) await test(file, () => import(pathToFileURL(file).href))
}
