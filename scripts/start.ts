import {parseArgs} from 'node:util'
import {people} from '../server/seeds/demo.ts'
import {buildWeb} from './buildWeb.ts'
import {serve} from './serve.ts'

const {values} = parseArgs({options: {fresh: {type: 'boolean'}, port: {type: 'string', default: '8080'}}})

const web = await buildWeb()
const {origin: address} = await serve({port: Number(values.port), fresh: values.fresh, web})

const rows = [{role: '', email: 'E-mail', password: 'Password', about: ''}, ...people]
console.log(
  `\nWhat would have been sent (e-mails, pushes, texts, calls): ${address}/local/outbox\n\nSign in as one of these:`,
)
for (const {role, email, password, about} of rows) {
  console.log(`  ${role.padEnd(8)} ${email.padEnd(28)} ${password.padEnd(12)} ${about}`)
}
console.log(`\nVantilo is at ${address}. Control and C end it.`)
