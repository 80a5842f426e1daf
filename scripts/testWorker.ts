// One of the processes that share the test files. Each one runs the next file that no other process has started.
import {mkdirSync} from 'node:fs'
import {join} from 'node:path'
import {test} from 'node:test'
import {pathToFileURL} from 'node:url'

const [claimsFolder = '', ...files] = process.argv.slice(2)

for (const [number, file] of files.entries()) {
  // Claims the file by making a folder with its number. The result is undefined if another process has made it before.
  const isMine = mkdirSync(join(claimsFolder, String(number)), {recursive: true})
  if (isMine) await test(file, () => import(pathToFileURL(file).href))
}
