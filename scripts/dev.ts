import {spawn} from 'node:child_process'
import {platform} from '../builds/settings.ts'
import {mustUseLocalBackend} from './mustUseLocalBackend.ts'
import {printDemoAccounts, serve} from './serve.ts'

await mustUseLocalBackend()
const args = process.argv.slice(2)
// The bundler serves the pages, on a port of its own. So they expect the backend at `localURL`, as the phone app does.
const port = Number(new URL(platform.backend.localURL).port)
const {origin} = await serve({port, fresh: args.includes('--fresh')})
printDemoAccounts(origin)

const bundler = spawn('expo', ['start', '--web', ...args.filter(arg => arg !== '--fresh')], {
  stdio: 'inherit',
  shell: process.platform === 'win32',
  // Otherwise the bundler would announce itself in the local network, and download developer tools at each start.
  env: {...process.env, EXPO_UNSTABLE_HEADLESS: '1'},
})
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => bundler.kill(signal))
bundler.on('exit', code => process.exit(code ?? 0))
