import {createHash} from 'node:crypto'
import {existsSync, globSync, readFileSync, writeFileSync} from 'node:fs'
import seed, {passcodes, people} from '../server/seeds/demo.ts'
import {type Options, startServer} from '../server/start.ts'
import {StartError} from '../server/startError.ts'

const data = '.data'
/** Contains the hash of the demo that the data was created from. */
const hashFile = `${data}/demo`

/**
 * Hashes the source files of the demo, not its records: these contain dates relative to today, so their hash would
 * change every day.
 */
function hashOfDemo() {
  const hash = createHash('sha256')
  for (const file of globSync('server/seeds/**/*.ts').sort()) hash.update(readFileSync(file))
  return hash.digest('hex')
}

/** Starts the local backend with the demo data. If it can't start, it prints the reason and ends the process. */
export async function serve(options: Omit<Options, 'data' | 'seed'>) {
  const hasData = !options.fresh && existsSync(`${data}/records.log`)
  try {
    const server = await startServer({data, seed, ...options})
    if (!hasData) writeFileSync(hashFile, hashOfDemo())
    else if (!existsSync(hashFile) || readFileSync(hashFile, 'utf8') !== hashOfDemo()) {
      console.log(
        '\nYour data comes from an earlier version of the demo, so it may lack some of what is described here.',
      )
      console.log('It is kept as it is. To start with the newest demo data: npm start -- --fresh')
    }
    return server
  } catch (error) {
    if (!(error instanceof StartError)) throw error
    console.error(error.message)
    process.exit(1)
  }
}

/** Prints the demo accounts and where to see sent messages. */
export function printDemoAccounts(url: string) {
  const rows = [{role: '', email: 'E-mail', password: 'Password', about: ''}, ...people]
  console.log(`
All e-mails, push messages, texts and calls: ${url}/local/outbox

Sign in as one of these people:`)
  for (const {role, email, password, about} of rows) {
    console.log(`  ${role.padEnd(8)} ${email.padEnd(28)} ${password.padEnd(12)} ${about}`)
  }
  // Only the platform's own build offers the apps with these passcodes.
  if (process.env.BUILD !== 'vantilo') return
  console.log(`
Passcodes: ${passcodes.players} to join the private Old Mill Players, ${passcodes.teachers} to join Maple Hollow School as a teacher.`)
}
