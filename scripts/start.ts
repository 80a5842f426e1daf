import {parseArgs} from 'node:util'
import {buildWeb} from './buildWeb.ts'
import {introduce, serve} from './serve.ts'

const {values} = parseArgs({options: {fresh: {type: 'boolean'}, port: {type: 'string', default: '8080'}}})

const web = await buildWeb()
const {origin: address} = await serve({port: Number(values.port), fresh: values.fresh, web})

introduce(address)
console.log(`\nVantilo is at ${address}. Control and C end it.`)
