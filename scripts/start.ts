import {parseArgs} from 'node:util'
import {buildWeb} from './buildWeb.ts'
import {mustUseLocalBackend} from './mustUseLocalBackend.ts'
import {printDemoAccounts, serve} from './serve.ts'

function readOptions() {
  try {
    const {values} = parseArgs({options: {fresh: {type: 'boolean'}, port: {type: 'string', default: '8080'}}})
    if (!/^\d+$/.test(values.port)) throw new Error('A port is a number.')
    return values
  } catch {
    console.error('Usage: npm start -- [--port N] [--fresh]')
    process.exit(1)
  }
}

const {port, fresh} = readOptions()
await mustUseLocalBackend()
const web = await buildWeb()
const {origin: url} = await serve({port: Number(port), fresh, web})

printDemoAccounts(url)
console.log(`\nVantilo runs at ${url}. Press Ctrl+C to stop it.`)
