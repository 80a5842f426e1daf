import {buildWeb} from './buildWeb.ts'
import {runOrExit} from './shell.ts'

const platform = process.argv[2]

if (platform === 'web') console.log(`The web app is in ${await buildWeb()}.`)
else {
  const slug = process.env.BUILD || 'vantilo'
  await runOrExit('expo', ['export', '--platform', String(platform), '--output-dir', `dist/${slug}-${platform}`], {
    env: {CI: '1'},
  })
}
