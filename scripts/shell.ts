import {spawn} from 'node:child_process'

type Options = {
  env?: Record<string, string>
  cwd?: string
  /** Says nothing unless it fails. */
  quiet?: boolean
  /** Gives false when it fails, instead of ending this program too. */
  mayFail?: boolean
}

/** Runs a program of the project. When that fails, this command ends too: the last words are the program's own. */
export function run(program: string, args: string[], {env, cwd, quiet, mayFail}: Options = {}) {
  return new Promise<boolean>(resolve => {
    const child = spawn(program, args, {stdio: quiet ? 'pipe' : 'inherit', env: {...process.env, ...env}, cwd})
    const said: Buffer[] = []
    for (const output of [child.stdout, child.stderr]) output?.on('data', part => said.push(part))
    child.on('close', code => {
      if (code === 0 || mayFail) return resolve(code === 0)
      process.stderr.write(Buffer.concat(said), () => process.exit(code ?? 1))
    })
  })
}
