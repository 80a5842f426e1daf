import {deepEqual, equal} from 'node:assert/strict'
import {test} from 'node:test'
import {uidOf} from '../server/seeds/people.ts'
import {schoolID} from '../server/seeds/school.ts'
import {openAdmin, tall} from './colleagues.ts'
import {button, demoWith, enter, openTown} from './phone.ts'

// Two people have the same record open, and each changes a different part of it. Both changes must be kept.

test('phone numbers stay required when a colleague saves another setting', async context => {
  const seed = demoWith({[`/apps/${schoolID}/users/${uidOf('theo')}/privileges/GlobalConfig`]: true})
  const {phone} = await openTown(context, {seed})
  const [head, office] = [await phone(tall), await phone(tall)]
  await Promise.all([
    openAdmin(head, 'creator@example.org', 'App settings & design'),
    openAdmin(office, 'admin@example.org', 'App settings & design'),
  ])
  await Promise.all(
    [head, office].map(async page => {
      await page.getByRole('radio', {name: 'Phone numbers are optional', checked: true}).waitFor()
    }),
  )
  await head.getByText('Phone numbers are required').click()
  await head.getByLabel('App Name').fill('Maple Hollow Academy')
  await office.getByLabel('App Nickname').fill('The Hollow')
  await Promise.all(
    [head, office].map(async page => {
      await button(page, 'Save Changes').click()
      await button(page, 'Reload App').click()
      await page.getByRole('heading', {name: 'Maple Hollow Academy'}).waitFor()
    }),
  )
  await Promise.all(
    [head, office].map(async page => {
      await page.reload()
      await button(page, 'Admin').click()
      await page.getByText('App settings & design').click()
      await page.getByRole('radio', {name: 'Phone numbers are required', checked: true}).waitFor()
      const names = ['App Name', 'App Nickname'].map(name => page.getByLabel(name).inputValue())
      deepEqual(await Promise.all(names), ['Maple Hollow Academy', 'The Hollow'])
    }),
  )
})

test('a banner that was turned off stays off when a colleague changes its text', async context => {
  const {phone} = await openTown(context)
  const [head, office, parent] = [await phone(tall), await phone(tall), await phone()]
  await Promise.all([
    openAdmin(head, 'creator@example.org', 'Banner message'),
    openAdmin(office, 'admin@example.org', 'Banner message'),
  ])
  await office.getByLabel('Text', {exact: true}).fill('School is closed')
  await head.getByRole('radio', {name: 'Banner message: Off'}).click()
  await button(head, 'Save').click()
  await head.getByText('The banner message has been turned off.').waitFor()
  await button(office, 'Save').click()
  await office.getByText('The banner message has been turned off.').waitFor()

  await enter(parent, 'dan@example.org')
  await parent.getByText('LUNCH').waitFor()
  equal(await parent.getByText('School is closed').count(), 0)
  await button(head, 'Go back').click()
  await head.getByText('Banner message').click()
  await head.getByRole('radio', {name: 'Banner message: On'}).click()
  await head.getByText('School is closed').waitFor()
})

test('a banner that was saved offline an hour ago is published only after a confirmation', async context => {
  const {phone, ownPhone} = await openTown(context)
  const [bus, office, parent] = [await ownPhone({viewport: tall}), await phone(tall), await phone()]
  await Promise.all([
    openAdmin(bus, 'creator@example.org', 'Banner message'),
    openAdmin(office, 'admin@example.org', 'Banner message'),
  ])
  await bus.getByLabel('Text', {exact: true}).fill('School is closed')
  await bus.context().setOffline(true)
  await bus.clock.setFixedTime(Date.now() - 3600_000)
  await button(bus, 'Save').click()
  await bus.getByText('The banner message has been enabled.').waitFor()

  await office.getByLabel('Text', {exact: true}).fill('School is open again')
  await button(office, 'Save').click()
  await office.getByText('The banner message has been enabled.').waitFor()
  await bus.clock.setFixedTime(Date.now())
  await bus.context().setOffline(false)
  await bus.getByText('you changed something on "Banner Message"').waitFor()

  await enter(parent, 'dan@example.org')
  await parent.getByText('School is open again').waitFor()
  await button(bus, "Don't Save").click()
  // The form still contains the text that wasn't saved.
  await button(bus, 'Save').waitFor()
  await parent.reload()
  await parent.getByText('School is open again').waitFor()
  await button(bus, 'Save').click()
  await bus.getByText('The banner message has been enabled.').waitFor()
  await parent.reload()
  await parent.getByText('School is closed').waitFor()
})
