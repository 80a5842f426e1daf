import {spawn} from 'node:child_process'

type Options = {
  env?: Record<string, string>
  cwd?: string
  /** Says nothing unless it fails. */
  quiet?: boolean
}

/** Runs a program of the project and fails when it does. */
export function run(program: string, args: string[], {env, cwd, quiet}: Options = {}) {
  return new Promise<void>((resolve, reject) => {
    const child = spawn(program, args, {stdio: quiet ? 'pipe' : 'inherit', env: {...process.env, ...env}, cwd})
    const said: Buffer[] = []
    for (const output of [child.stdout, child.stderr]) output?.on('data', part => said.push(part))
    child.on('error', reject)
    child.on('close', code => {
      if (code === 0) return resolve()
      process.stderr.write(Buffer.concat(said))
      reject(new Error(`${program} ${args.join(' ')} failed`))
    })
  })
}
