import {match} from 'node:assert/strict'
import {once} from 'node:events'
import {createServer} from 'node:http'
import type {AddressInfo} from 'node:net'
import {test} from 'node:test'
import demo from '../server/seeds/demo.ts'
import {button, demoWith, enter, openTown} from './phone.ts'

test('on a custom screen, a member can expand questions, search a list and open a document', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await nora.getByRole('button', {name: 'Family Guide'}).click()
  await nora.getByText('Welcome, Nora!').waitFor()

  await nora.getByText('What if my child is ill?').click()
  await nora.getByText('Two days without a fever').waitFor()
  await nora.getByText('Can the dog come too?').click()
  await nora.getByText('To the gate always').waitFor()
  await nora.getByText('Two days without a fever').waitFor({state: 'detached'})

  await nora.getByText('Filter & Search').click()
  await nora.getByText('Priya Raman, Teacher').waitFor()
  await nora.getByLabel('Role').fill('kitch')
  await nora.getByText('Priya Raman, Teacher').waitFor({state: 'detached'})
  await nora.getByText('Bea Sorensen, Kitchen').waitFor()

  await nora.getByText('The guide on paper').click()
  match((await nora.getByTitle('Web page').getAttribute('src')) ?? '', /guide\.pdf\?alt=media&token=/)
})

test('an embedded web page can’t navigate the app away', async context => {
  const script = "try { top.location = 'about:blank' } catch { document.body.append('Refused') }"
  const site = createServer((_, response) =>
    response.setHeader('content-type', 'text/html').end(`<button onclick="${script}">Win</button>`),
  ).listen(0, '127.0.0.1')
  context.after(() => site.close())
  await once(site, 'listening')
  const url = `http://127.0.0.1:${(site.address() as AddressInfo).port}`
  const records = JSON.parse(JSON.stringify(demo.records).replaceAll('"https://example.org"', `"${url}"`))
  const {phone} = await openTown(context, {seed: {...demo, records}})
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await nora.getByRole('button', {name: 'Family Guide'}).click()
  await nora.getByText('Our website').click()
  const frame = nora.frameLocator('iframe')
  await frame.getByRole('button', {name: 'Win'}).click()
  await frame.getByText('Refused').waitFor()
})

test('a screen with invalid content shows an error, and the rest of the app keeps working', async context => {
  const invalid = {title: 'Clubs', content: [{type: 'button_chat', title: {a: 1}}]}
  const seed = demoWith({'/apps/MapleHollowSchool/content/allPortals/content/clubs': invalid})
  const {phone} = await openTown(context, {seed})
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await nora.getByText('AFTER-SCHOOL CLUBS').click()
  await nora.getByText("This screen can't be shown").waitFor()
  await button(nora, 'Go back').last().click()
  await nora.getByText('LUNCH').click()
  await button(nora, 'Write to the kitchen').waitFor()
})
