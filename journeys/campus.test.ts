import {equal} from 'node:assert/strict'
import {mkdtempSync} from 'node:fs'
import {tmpdir} from 'node:os'
import {join} from 'node:path'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {fakeCameraArgs} from './fakeCameraArgs.ts'
import {button, demoWith, enter, openTown, until} from './phone.ts'

const selectTime = async (page: Page, time: string) => {
  await page.getByText('BOOK A TEST').click()
  await page.getByLabel('Time Slot').click()
  await page.getByText(time).click()
}
const bookedText = 'Your appointment is booked!'

test('an appointment booked offline is shown as not sent yet, and is kept', async context => {
  const {phone, sent} = await openTown(context)
  const lucia = await phone()
  await enter(lucia, 'lucia@example.org', 'Fallowmere')
  await selectTime(lucia, 'Monday, 4 pm (3 spots left)')
  await lucia.route('**/docs.google.com/**', route => route.abort())
  await button(lucia, 'Submit').click()
  await lucia.getByText("Your answers haven't arrived yet.").waitFor()
  equal((await sent('form')).length, 0)

  await lucia.unroute('**/docs.google.com/**')
  await lucia.getByText(bookedText).waitFor({timeout: 60_000})
  equal((await sent('form')).length, 1)
  await lucia.getByRole('button', {name: 'Back'}).click()
  await lucia.getByText('BOOK A TEST').click()
  await lucia.getByText("You're already scheduled for: Monday, 4 pm").waitFor()
})

test('when two people book the last place at the same time, one of them gets it', async context => {
  const list = '/apps/FallowmereCollege/content/dynamicForms/COVIDTestAppointment/timeSlotOptions'
  const times = [
    {name: 'Monday, 9 am', maxUsers: 1},
    {name: 'Any day', maxUsers: 0},
  ]
  const {phone, sent} = await openTown(context, {seed: demoWith({[list]: times})})
  const pages = [await phone(), await phone()]
  for (const [n, page] of pages.entries()) {
    await enter(page, n ? 'member@example.org' : 'lucia@example.org', 'Fallowmere')
    await selectTime(page, 'Monday, 9 am (1 spots left)')
  }
  await Promise.all(pages.map(page => button(page, 'Submit').click()))
  const takenText = 'Somebody else has just taken "Monday, 9 am".'
  await Promise.all(pages.map(page => page.getByText(bookedText).or(page.getByText(takenText)).waitFor()))
  const counts = await Promise.all(pages.map(page => page.getByText(bookedText).count()))
  equal(counts.toSorted().join(), '0,1')

  const slowerPage = pages[counts.indexOf(0)] as Page
  await button(slowerPage, 'OK').click()
  await slowerPage.getByLabel('Time Slot').click()
  equal(await slowerPage.getByText('Monday, 9 am').count(), 0)
  await slowerPage.getByText('Any day').click()
  await button(slowerPage, 'Submit').click()
  await slowerPage.getByText(bookedText).waitFor()
  const forms = await until(async () => {
    const arrived = await sent('form')
    return arrived.length === 2 ? arrived : undefined
  })
  equal(new Set(forms.map(({answers}) => answers.at(-1)?.answer)).size, 2)
})

test('a connection that breaks while booking doesn’t take two places', async context => {
  const {ownPhone, sent} = await openTown(context)
  // A page that no other test reuses, since its connection is changed below.
  const lucia = await ownPhone()
  const bookings = new Set<number>()
  let isBroken = false
  // In the messages of the database client, "r" is the number of a request, "a":"p" means that it stores a value, and
  // "s" is the status in the response.
  await lucia.routeWebSocket(/\.ws/, phoneSide => {
    const server = phoneSide.connectToServer()
    phoneSide.onMessage(message => {
      const [, number] = /"r":(\d+),"a":"p".*timeSlotOptions/.exec(String(message)) ?? []
      if (number) bookings.add(Number(number))
      server.send(message)
    })
    server.onMessage(message => {
      const [, number] = /"r":(\d+),"b":\{"s":"ok"/.exec(String(message)) ?? []
      if (isBroken || !bookings.has(Number(number))) return phoneSide.send(message)
      // The server has stored the booking, but the phone gets no response.
      isBroken = true
      void phoneSide.close()
      void server.close()
    })
  })
  await lucia.reload()
  await enter(lucia, 'lucia@example.org', 'Fallowmere')
  await selectTime(lucia, 'Monday, 4 pm (3 spots left)')
  await button(lucia, 'Submit').click()
  await lucia.getByText(bookedText).waitFor()
  equal(isBroken, true)
  await until(async () => (await sent('form')).length === 1)
  await lucia.getByRole('button', {name: 'Back'}).click()
  await selectTime(lucia, 'Monday, 4 pm (2 spots left)')
})

// The survey looks members up in a spreadsheet. When everybody opens it at eight o'clock, the spreadsheet service
// refuses some requests, since it has a rate limit (status 429).
test('the survey asks members to try again if the list of approved members fails to load', async context => {
  const {phone, fault} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org', 'Fallowmere College')
  await nora.getByText('DAILY SURVEY').waitFor()
  await fault({endpoint: 'google-sheets', status: 429, reply: {error: {code: 429}}})
  await nora.getByText('DAILY SURVEY').click()
  await nora
    .getByText(/try again/i)
    .filter({visible: true})
    .first()
    .waitFor()
  equal(await nora.getByText('I am a...').count(), 0)
})

// Some rooms are in a cellar without reception.
test('a check-out without reception reaches the college later', async context => {
  // The browser's camera shows the QR code of a room.
  const cameraArgs = fakeCameraArgs('{"room":"Lab 3"}', join(mkdtempSync(join(tmpdir(), 'vantilo-film-')), 'code.y4m'))
  const {ownPhone, sent} = await openTown(context)
  const isRecorded = async (status: string) =>
    (await sent('form')).some(({answers}) => answers.some(({answer}) => answer === status))
  const nora = await ownPhone({args: cameraArgs})
  await enter(nora, 'member@example.org', 'Fallowmere College')
  await nora.getByText('ROOM CHECK-IN').click()
  await nora.getByText('Welcome to').waitFor()
  await until(() => isRecorded('Checked in'))

  await nora.context().setOffline(true)
  await button(nora, 'Check Out').click()
  await nora.context().setOffline(false)
  await until(() => isRecorded('Checked out'))
})

test('opening hours are those of today, also on a page that has been open since yesterday', async context => {
  const {ownPhone} = await openTown(context)
  const nora = await ownPhone()
  // Friday of this week.
  const evening = new Date()
  evening.setDate(evening.getDate() + 5 - evening.getDay())
  evening.setHours(20, 0)
  await nora.clock.install({time: evening})
  await nora.reload()
  await enter(nora, 'member@example.org', 'Fallowmere College')
  await nora.getByText('DINING').click()
  await nora.getByText('dinner: $10.00').waitFor()
  await button(nora, 'Hours').click()
  await nora.getByText("friday's hours").waitFor()
  await nora.clock.fastForward('12:00:00')
  await nora.getByText("saturday's hours").waitFor()
  await nora.getByText('Library Cafe: closed').waitFor()
})
