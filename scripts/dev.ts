import {spawn} from 'node:child_process'
import {platform} from '../builds/settings.ts'
import {serve} from './serve.ts'

// The bundler serves the pages; they find the backend at the address that a phone would use.
await serve({port: Number(new URL(platform.backend.localURL).port)})

const bundler = spawn('expo', ['start', '--web', ...process.argv.slice(2)], {
  stdio: 'inherit',
  env: {...process.env, EXPO_UNSTABLE_HEADLESS: '1'},
})
bundler.on('exit', code => process.exit(code ?? 0))
