import {spawn} from 'node:child_process'

/** Runs a program of the project and fails when it does. */
export function run(program: string, args: string[], env: Record<string, string> = {}, cwd?: string) {
  return new Promise<void>((resolve, reject) => {
    const child = spawn(program, args, {stdio: 'inherit', env: {...process.env, ...env}, cwd})
    child.on('error', reject)
    child.on('exit', code => (code === 0 ? resolve() : reject(new Error(`${program} ${args.join(' ')} failed`))))
  })
}
