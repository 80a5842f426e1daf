import {createHash} from 'node:crypto'
import {existsSync, globSync, readFileSync, writeFileSync} from 'node:fs'
import seed, {passcodes, people} from '../server/seeds/demo.ts'
import {type Options, startServer} from '../server/start.ts'
import {StartError} from '../server/startError.ts'

const data = '.data'
/** Names the demo that the data began with. */
const note = `${data}/demo`

/** Another one with every change of the demo, and the same on all days. */
function thisDemo() {
  const hash = createHash('sha256')
  for (const file of globSync('server/seeds/**/*.ts').sort()) hash.update(readFileSync(file))
  return hash.digest('hex')
}

/** The local backend with the demo people in it, or one sentence on why it can't start. */
export async function serve(options: Omit<Options, 'data' | 'seed'>) {
  const isKept = !options.fresh && existsSync(`${data}/records.log`)
  try {
    const server = await startServer({data, seed, ...options})
    if (!isKept) writeFileSync(note, thisDemo())
    else if (!existsSync(note) || readFileSync(note, 'utf8') !== thisDemo()) {
      console.log('\nYour data began with an earlier demo, so it may lack some of what is described here.')
      console.log('It stays as you left it. To begin again with the newest: npm start -- --fresh')
    }
    return server
  } catch (error) {
    if (!(error instanceof StartError)) throw error
    console.error(error.message)
    process.exit(1)
  }
}

/** Whom to sign in as, and where to see what was sent. */
export function introduce(address: string) {
  const rows = [{role: '', email: 'E-mail', password: 'Password', about: ''}, ...people]
  console.log(`
What would have been sent (e-mails, pushes, texts, calls): ${address}/local/outbox

Sign in as one of these:`)
  for (const {role, email, password, about} of rows) {
    console.log(`  ${role.padEnd(8)} ${email.padEnd(28)} ${password.padEnd(12)} ${about}`)
  }
  // Other builds don't offer these apps.
  if (process.env.BUILD !== 'vantilo') return
  console.log(`
To join somewhere new: ${passcodes.players} opens the private Old Mill Players, and ${passcodes.teachers} makes you a teacher at Maple Hollow School.`)
}
