import {spawn} from 'node:child_process'

type Options = {
  env?: Record<string, string>
  cwd?: string
  /** Prints output only if the program fails. */
  quiet?: boolean
}

/** How many programs are running. */
let running = 0
const failures: {code: number; output: Buffer}[] = []

/**
 * Runs a program from the project's packages. If the program fails, this process prints its output and ends with the
 * same exit code.
 */
export function runOrExit(program: string, args: string[], {env, cwd, quiet}: Options = {}) {
  return new Promise<void>(resolve => {
    const child = spawn(program, args, {
      stdio: quiet ? 'pipe' : 'inherit',
      env: {...process.env, ...env},
      cwd,
      // On Windows, commands from packages are .cmd files, which only a shell can start.
      shell: process.platform === 'win32',
    })
    running++
    const chunks: Buffer[] = []
    for (const output of [child.stdout, child.stderr]) output?.on('data', part => chunks.push(part))
    child.on('close', code => {
      running--
      if (code !== 0) failures.push({code: code ?? 1, output: Buffer.concat(chunks)})
      const [first] = failures
      if (!first) return resolve()
      // Wait for the programs that run in parallel: they would mix their output into the error.
      if (running === 0) {
        process.stderr.write(Buffer.concat(failures.map(({output}) => output)), () => process.exit(first.code))
      }
    })
  })
}
