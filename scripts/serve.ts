import seed from '../server/seeds/demo.ts'
import {type Options, startServer} from '../server/start.ts'
import {StartError} from '../server/startError.ts'

/** The local backend with the demo people in it, or one sentence on why it can't start. */
export async function serve(options: Omit<Options, 'data' | 'seed'>) {
  try {
    return await startServer({data: '.data', seed, ...options})
  } catch (error) {
    if (!(error instanceof StartError)) throw error
    console.error(error.message)
    process.exit(1)
  }
}
