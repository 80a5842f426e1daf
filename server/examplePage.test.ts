import assert from 'node:assert/strict'
import {test} from 'node:test'
import {platform} from '../builds/settings.ts'
import demo from './seeds/demo.ts'
import {openServer} from './testClient.ts'

test('a placeholder page names its setting, and a link to an app opens the app', async context => {
  const server = await openServer({seed: demo})
  context.after(server.close)
  // The server shows https://example.com/weather at its own path /example.com/weather.
  const open = (url: string) => fetch(url.replace('https:/', server.origin), {redirect: 'manual'})
  const cases: [url: string, text: string][] = [
    [platform.termsOfServiceURL, 'termsOfServiceURL'],
    [platform.paymentsGuides.fees, 'paymentsGuides.fees'],
    [platform.vantiloChangelogURL, 'vantiloChangelogURL'],
    [`${platform.tutorialPagesURL}/publishApp`, 'tutorialPagesURL'],
    ['https://example.com/weather', 'Whoever edits the screen'],
  ]
  for (const [url, text] of cases) assert.ok((await (await open(url)).text()).includes(text), url)
  const link = await open(`${platform.webURL}/?app=RiverbendRowing`)
  assert.equal(link.headers.get('location'), '/?app=RiverbendRowing')
})
