import {deepEqual, equal} from 'node:assert/strict'
import {test} from 'node:test'
import {uidOf} from '../server/seeds/people.ts'
import {schoolID} from '../server/seeds/school.ts'
import {openAdmin} from './openAdmin.ts'
import {button, demoWith, enter, openTown, tallWindow} from './phone.ts'

test('phone numbers stay required when a colleague saves another setting', async context => {
  const seed = demoWith({[`/apps/${schoolID}/users/${uidOf('theo')}/privileges/GlobalConfig`]: true})
  const {phone} = await openTown(context, {seed})
  const [marisol, theo] = [await phone(tallWindow), await phone(tallWindow)]
  await Promise.all([
    openAdmin(marisol, 'creator@example.org', 'App settings & design'),
    openAdmin(theo, 'admin@example.org', 'App settings & design'),
  ])
  await Promise.all(
    [marisol, theo].map(async page => {
      await page.getByRole('radio', {name: 'Phone numbers are optional', checked: true}).waitFor()
    }),
  )
  await marisol.getByText('Phone numbers are required').click()
  await marisol.getByLabel('App Name').fill('Maple Hollow Academy')
  await theo.getByLabel('App Nickname').fill('The Hollow')
  for (const page of [marisol, theo]) {
    await button(page, 'Save Changes').click()
    await button(page, 'Reload App').click()
    await page.getByRole('heading', {name: 'Maple Hollow Academy'}).waitFor()
  }
  // The menu reads the names from the public directory of apps.
  await button(theo, 'Menu').click()
  await theo.getByRole('dialog').getByText('Maple Hollow Academy').waitFor()
  await Promise.all(
    [marisol, theo].map(async page => {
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
  const [marisol, theo, parent] = [await phone(tallWindow), await phone(tallWindow), await phone()]
  await Promise.all([
    openAdmin(marisol, 'creator@example.org', 'Banner message'),
    openAdmin(theo, 'admin@example.org', 'Banner message'),
  ])
  await theo.getByLabel('Text', {exact: true}).fill('School is closed')
  await marisol.getByRole('radio', {name: 'Banner message: Off'}).click()
  await button(marisol, 'Save').click()
  await marisol.getByText('The banner message has been turned off.').waitFor()
  await button(theo, 'Save').click()
  await theo.getByText('The banner message has been turned off.').waitFor()

  await enter(parent, 'dan@example.org')
  await parent.getByText('LUNCH').waitFor()
  equal(await parent.getByText('School is closed').count(), 0)
  await button(marisol, 'Go back').click()
  await marisol.getByText('Banner message').click()
  await marisol.getByRole('radio', {name: 'Banner message: On'}).click()
  await marisol.getByText('School is closed').waitFor()
})

test('a banner that was saved offline an hour ago is published only after a confirmation', async context => {
  const {phone, ownPhone} = await openTown(context)
  // No other test reuses the page of `ownPhone`, so its clock may be changed.
  const [marisol, theo, parent] = [await ownPhone({viewport: tallWindow}), await phone(tallWindow), await phone()]
  await Promise.all([
    openAdmin(marisol, 'creator@example.org', 'Banner message'),
    openAdmin(theo, 'admin@example.org', 'Banner message'),
  ])
  await marisol.getByLabel('Text', {exact: true}).fill('School is closed')
  await marisol.context().setOffline(true)
  await marisol.clock.setFixedTime(Date.now() - 3600_000)
  await button(marisol, 'Save').click()
  await marisol.getByText('The banner message has been enabled.').waitFor()

  await theo.getByLabel('Text', {exact: true}).fill('School is open again')
  await button(theo, 'Save').click()
  await theo.getByText('The banner message has been enabled.').waitFor()
  await marisol.clock.setFixedTime(Date.now())
  await marisol.context().setOffline(false)
  await marisol.getByText('you changed something on "Banner Message"').waitFor()

  await enter(parent, 'dan@example.org')
  await parent.getByText('School is open again').waitFor()
  await button(marisol, "Don't Save").click()
  // The form still contains the text that wasn't saved.
  await button(marisol, 'Save').waitFor()
  await parent.reload()
  await parent.getByText('School is open again').waitFor()
  await button(marisol, 'Save').click()
  await marisol.getByText('The banner message has been enabled.').waitFor()
  await parent.reload()
  await parent.getByText('School is closed').waitFor()
})
