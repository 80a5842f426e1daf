import {spawn} from 'node:child_process'

type Options = {
  env?: Record<string, string>
  cwd?: string
  /** Says nothing unless it fails. */
  quiet?: boolean
}

let running = 0
const failures: {code: number; words: Buffer}[] = []

/** Runs a program of the project. When that fails, this command ends too: the last words are the program's own. */
export function run(program: string, args: string[], {env, cwd, quiet}: Options = {}) {
  return new Promise<void>(resolve => {
    const child = spawn(program, args, {stdio: quiet ? 'pipe' : 'inherit', env: {...process.env, ...env}, cwd})
    running++
    const said: Buffer[] = []
    for (const output of [child.stdout, child.stderr]) output?.on('data', part => said.push(part))
    child.on('close', code => {
      running--
      if (code !== 0) failures.push({code: code ?? 1, words: Buffer.concat(said)})
      const [first] = failures
      if (!first) return resolve()
      // What runs beside it would talk into its last words.
      if (running === 0) {
        process.stderr.write(Buffer.concat(failures.map(({words}) => words)), () => process.exit(first.code))
      }
    })
  })
}
