import {type ChildProcess, spawn} from 'node:child_process'
import {mkdtempSync, rmSync} from 'node:fs'
import {tmpdir} from 'node:os'
import {join} from 'node:path'

let server: ChildProcess
let folder: string
/** Origin of a local backend with the demo data. Each test file that imports this module gets a backend of its own. */
export let origin: string

beforeAll(async () => {
  folder = mkdtempSync(join(tmpdir(), 'phones-'))
  server = spawn(process.execPath, ['server/main.ts', '--port', '0', '--seed', 'demo', '--data', folder])
  origin = await new Promise<string>((resolve, reject) => {
    let output = ''
    const listen = (text: Buffer) => {
      output += text
      const url = /http:\S+:\d+/.exec(output)?.[0]
      if (url) resolve(url)
    }
    server.stdout?.on('data', listen)
    server.stderr?.on('data', listen)
    server.on('exit', () => reject(new Error(output)))
  })
})

afterAll(async () => {
  await new Promise(ended => {
    server.on('exit', ended)
    server.kill()
  })
  rmSync(folder, {recursive: true})
})
