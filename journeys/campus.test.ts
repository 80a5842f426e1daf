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

test('who books a time while the line breaks reads that the college knows nothing yet, and keeps it', async context => {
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

test('the last place of a time is given to one of the two who choose it together', async context => {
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

test('who books while the line breaks has one place', async context => {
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
      // The place is taken, and the phone doesn't learn of it.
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

// At eight in the morning everybody opens the survey, and the spreadsheet service refuses some for a minute.
test('whose record couldn’t be looked up isn’t told that there is none', async context => {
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

// A cellar has no line, the stairs have one again.
test('who leaves a room without a line has left it in the college’s list, too', async context => {
  const film = cameraFilm('{"room":"Lab 3"}', join(mkdtempSync(join(tmpdir(), 'vantilo-film-')), 'code.y4m'))
  const {ownPhone, sent} = await openTown(context)
  const isNoted = async (status: string) =>
    (await sent('form')).some(({answers}) => answers.some(({answer}) => answer === status))
  const page = await ownPhone({args: film})
  await enter(page, 'member@example.org', 'Fallowmere College')
  await page.getByText('ROOM CHECK-IN').click()
  await page.getByText('Welcome to').waitFor()
  await until(() => isNoted('Checked in'))

  await page.context().setOffline(true)
  await button(page, 'Check Out').click()
  await page.context().setOffline(false)
  await until(() => isNoted('Checked out'))
})

test('the hours of a college’s kitchens are those of today, also on a page that was open on Friday', async context => {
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
