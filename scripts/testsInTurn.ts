// One of the processes that share the test files: it takes the next one that none of them has begun.
import {mkdirSync} from 'node:fs'
import {join} from 'node:path'
import {test} from 'node:test'
import {pathToFileURL} from 'node:url'

const [begun = '', ...files] = process.argv.slice(2)

for (const [number, file] of files.entries()) {
  const isMine = mkdirSync(join(begun, String(number)), {recursive: true})
  if (isMine) await test(file, () => import(pathToFileURL(file).href))
}
