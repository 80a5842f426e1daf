import {existsSync} from 'node:fs'
import {parseArgs} from 'node:util'
import type {Seed} from './api/contract.ts'
import {startServer} from './start.ts'
import {StartError} from './startError.ts'

const usage = 'node server/main.ts --port N --data DIR [--seed NAME] [--web DIR] [--fresh]'

try {
  const {port, data, seed, web, fresh} = readOptions()
  const server = await startServer({port, data, web, fresh, seed: seed ? await loadSeed(seed) : undefined})
  console.log(`The backend answers at ${server.origin}`)
  const stop = async () => {
    await server.close()
    process.exit()
  }
  process.once('SIGTERM', stop)
  process.once('SIGINT', stop)
} catch (error) {
  if (!(error instanceof StartError)) throw error
  console.error(error.message)
  process.exit(1)
}

function readOptions() {
  const stringOption = {type: 'string'} as const
  try {
    const options = {
      port: stringOption,
      data: stringOption,
      seed: stringOption,
      web: stringOption,
      fresh: {type: 'boolean'},
    } as const
    const {port, data, ...others} = parseArgs({options}).values
    if (!data || !/^\d{1,5}$/.test(port ?? '') || Number(port) > 65535) throw new Error()
    return {port: Number(port), data, ...others}
  } catch {
    throw new StartError(`Usage: ${usage}`)
  }
}

async function loadSeed(name: string): Promise<Seed> {
  const folder = new URL('./seeds/', import.meta.url)
  const file = new URL(`${name}.ts`, folder)
  if (!/^\w+$/.test(name) || !existsSync(file)) throw new StartError(`There is no seed "${name}".`)
  return (await import(file.href)).default
}
