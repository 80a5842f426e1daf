import {spawn} from 'node:child_process'

type Options = {
  env?: Record<string, string>
  cwd?: string
  /** Prints output only if the program fails. */
  quiet?: boolean
}

let running = 0
const failures: {code: number; output: Buffer}[] = []

/**
 * Runs a program of the project. If it fails, this process ends with its exit code, after printing the program's
 * output.
 */
export function run(program: string, args: string[], {env, cwd, quiet}: Options = {}) {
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
      // Programs that still run in parallel would mix their output into the error.
      if (running === 0) {
        process.stderr.write(Buffer.concat(failures.map(({output}) => output)), () => process.exit(first.code))
      }
    })
  })
}
