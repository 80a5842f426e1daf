import {match} from 'node:assert/strict'
import {once} from 'node:events'
import {createServer} from 'node:http'
import type {AddressInfo} from 'node:net'
import {test} from 'node:test'
import demo from '../server/seeds/demo.ts'
import {button, demoWith, enter, openTown} from './phone.ts'

test('on a custom screen, a member can expand questions, search a list and open a document', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  await page.getByRole('button', {name: 'Family Guide'}).click()
  await page.getByText('Welcome, Nora!').waitFor()

  await page.getByText('What if my child is ill?').click()
  await page.getByText('Two days without a fever').waitFor()
  await page.getByText('Can the dog come too?').click()
  await page.getByText('To the gate always').waitFor()
  await page.getByText('Two days without a fever').waitFor({state: 'detached'})

  await page.getByText('Filter & Search').click()
  await page.getByText('Priya Raman, Teacher').waitFor()
  await page.getByLabel('Role').fill('kitch')
  await page.getByText('Priya Raman, Teacher').waitFor({state: 'detached'})
  await page.getByText('Bea Sorensen, Kitchen').waitFor()

  await page.getByText('The guide on paper').click()
  match((await page.getByTitle('Web page').getAttribute('src')) ?? '', /guide\.pdf\?alt=media&token=/)
})

test('an embedded web page can’t navigate the app away', async context => {
  const script = "try { top.location = 'about:blank' } catch { document.body.append('Refused') }"
  const site = createServer((_, answer) =>
    answer.setHeader('content-type', 'text/html').end(`<button onclick="${script}">Win</button>`),
  ).listen(0, '127.0.0.1')
  context.after(() => site.close())
  await once(site, 'listening')
  const address = `http://127.0.0.1:${(site.address() as AddressInfo).port}`
  const records = JSON.parse(JSON.stringify(demo.records).replaceAll('"https://example.org"', `"${address}"`))
  const {phone} = await openTown(context, {seed: {...demo, records}})
  const page = await phone()
  await enter(page, 'member@example.org')
  await page.getByRole('button', {name: 'Family Guide'}).click()
  await page.getByText('Our website').click()
  const frame = page.frameLocator('iframe')
  await frame.getByRole('button', {name: 'Win'}).click()
  await frame.getByText('Refused').waitFor()
})

test('a screen with invalid content shows an error, and the rest of the app keeps working', async context => {
  const invalid = {title: 'Clubs', content: [{type: 'button_chat', title: {a: 1}}]}
  const seed = demoWith({'/apps/MapleHollowSchool/content/allPortals/content/clubs': invalid})
  const {phone} = await openTown(context, {seed})
  const page = await phone()
  await enter(page, 'member@example.org')
  await page.getByText('AFTER-SCHOOL CLUBS').click()
  await page.getByText("This screen can't be shown").waitFor()
  await button(page, 'Go back').last().click()
  await page.getByText('LUNCH').click()
  await button(page, 'Write to the kitchen').waitFor()
})
