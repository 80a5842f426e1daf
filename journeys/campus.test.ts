import {equal} from 'node:assert/strict'
import {mkdtempSync} from 'node:fs'
import {tmpdir} from 'node:os'
import {join} from 'node:path'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {cameraFilm} from './cameraFilm.ts'
import {button, demoWith, enter, openTown, until} from './phone.ts'

const choose = async (page: Page, time: string) => {
  await page.getByText('BOOK A TEST').click()
  await page.getByLabel('Time Slot').click()
  await page.getByText(time).click()
}
const booked = 'Your appointment is booked!'

test('an appointment booked offline is shown as not sent yet, and is kept', async context => {
  const {phone, sent} = await openTown(context)
  const page = await phone()
  await enter(page, 'lucia@example.org', 'Fallowmere')
  await choose(page, 'Monday, 4 pm (3 spots left)')
  await page.route('**/docs.google.com/**', route => route.abort())
  await button(page, 'Submit').click()
  await page.getByText("Your answers haven't arrived yet.").waitFor()
  equal((await sent('form')).length, 0)

  await page.unroute('**/docs.google.com/**')
  await page.getByText(booked).waitFor({timeout: 60_000})
  equal((await sent('form')).length, 1)
  await page.getByRole('button', {name: 'Back'}).click()
  await page.getByText('BOOK A TEST').click()
  await page.getByText("You're already scheduled for: Monday, 4 pm").waitFor()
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
    await choose(page, 'Monday, 9 am (1 spots left)')
  }
  await Promise.all(pages.map(page => button(page, 'Submit').click()))
  const late = 'Somebody else has just taken "Monday, 9 am".'
  await Promise.all(pages.map(page => page.getByText(booked).or(page.getByText(late)).waitFor()))
  const counts = await Promise.all(pages.map(page => page.getByText(booked).count()))
  equal(counts.toSorted().join(), '0,1')

  const slower = pages[counts.indexOf(0)] as Page
  await button(slower, 'OK').click()
  await slower.getByLabel('Time Slot').click()
  equal(await slower.getByText('Monday, 9 am').count(), 0)
  await slower.getByText('Any day').click()
  await button(slower, 'Submit').click()
  await slower.getByText(booked).waitFor()
  const forms = await until(async () => {
    const arrived = await sent('form')
    return arrived.length === 2 ? arrived : undefined
  })
  equal(new Set(forms.map(({answers}) => answers.at(-1)?.answer)).size, 2)
})

test('a connection that breaks while booking doesn’t take two places', async context => {
  const {ownPhone, sent} = await openTown(context)
  const page = await ownPhone()
  const bookings = new Set<number>()
  let isBroken = false
  await page.routeWebSocket(/\.ws/, phoneSide => {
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
  await page.reload()
  await enter(page, 'lucia@example.org', 'Fallowmere')
  await choose(page, 'Monday, 4 pm (3 spots left)')
  await button(page, 'Submit').click()
  await page.getByText(booked).waitFor()
  equal(isBroken, true)
  await until(async () => (await sent('form')).length === 1)
  await page.getByRole('button', {name: 'Back'}).click()
  await choose(page, 'Monday, 4 pm (2 spots left)')
})

// The spreadsheet service has a rate limit (status 429), which is reached when everybody opens the survey at eight
// o'clock.
test('a failed look-up of a record isn’t shown as a missing record', async context => {
  const {phone, fault} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org', 'Fallowmere College')
  await page.getByText('DAILY SURVEY').waitFor()
  await fault({endpoint: 'google-sheets', status: 429, reply: {error: {code: 429}}})
  await page.getByText('DAILY SURVEY').click()
  await page
    .getByText(/try again/i)
    .filter({visible: true})
    .first()
    .waitFor()
  equal(await page.getByText('I am a...').count(), 0)
  await fault({endpoint: 'google-sheets', times: 0})
})

// For example, a room in the cellar without reception.
test('a check-out without reception reaches the college later', async context => {
  const film = cameraFilm('{"room":"Lab 3"}', join(mkdtempSync(join(tmpdir(), 'vantilo-film-')), 'code.y4m'))
  const {ownPhone, sent} = await openTown(context)
  const isRecorded = async (status: string) =>
    (await sent('form')).some(({answers}) => answers.some(({answer}) => answer === status))
  const page = await ownPhone({args: film})
  await enter(page, 'member@example.org', 'Fallowmere College')
  await page.getByText('ROOM CHECK-IN').click()
  await page.getByText('Welcome to').waitFor()
  await until(() => isRecorded('Checked in'))

  await page.context().setOffline(true)
  await button(page, 'Check Out').click()
  await page.context().setOffline(false)
  await until(() => isRecorded('Checked out'))
})

test('opening hours are those of today, also on a page that has been open since yesterday', async context => {
  const {ownPhone} = await openTown(context)
  const page = await ownPhone()
  const evening = new Date()
  evening.setDate(evening.getDate() + 5 - evening.getDay())
  evening.setHours(20, 0)
  await page.clock.install({time: evening})
  await page.reload()
  await enter(page, 'member@example.org', 'Fallowmere College')
  await page.getByText('DINING').click()
  await page.getByText('dinner: $10.00').waitFor()
  await button(page, 'Hours').click()
  await page.getByText("friday's hours").waitFor()
  await page.clock.fastForward('12:00:00')
  await page.getByText("saturday's hours").waitFor()
  await page.getByText('Library Cafe: closed').waitFor()
})
