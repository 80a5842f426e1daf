import {equal, match} from 'node:assert/strict'
import {test} from 'node:test'
import {button, enter, openTown} from './phone.ts'

test('a new banner appears on the home screens of the admin and the members', async context => {
  const {phone} = await openTown(context)
  const [admin, member] = [await phone(), await phone()]
  await enter(admin, 'admin@example.org')
  await admin.getByText('Harvest Fair this Saturday').waitFor()
  await admin.getByRole('button', {name: 'Admin'}).click()
  await admin.getByText('Banner message').click()
  await admin.getByLabel('Text', {exact: true}).fill('')
  // The click takes the focus from the text field, whose toolbar disappears. The clicked control must stay under the
  // pointer.
  await admin.getByRole('checkbox', {name: 'Include an action button'}).click()
  await button(admin, 'Save').click()
  await admin.getByText('Your banner is empty').waitFor()
  await button(admin, 'OK').click()
  await admin.getByLabel('Text', {exact: true}).fill('No school today')
  await admin.getByRole('combobox', {name: 'Banner Color'}).click()
  await admin.getByText('Informational').click()
  await admin.getByRole('button', {name: 'Save'}).click()
  await admin.getByText('The banner message has been enabled.').waitFor()
  await admin.goBack()
  await admin.goBack()
  await admin.getByText('No school today').waitFor()

  await enter(member, 'member@example.org')
  const text = member.getByText('No school today')
  await text.waitFor()
  equal(await text.evaluate(element => getComputedStyle(element).color), 'rgb(0, 0, 0)')
  equal(await member.getByRole('button', {name: 'I can help'}).count(), 0)
})

test('members can open the document of a banner, not only the admin who uploaded it', async context => {
  const {phone} = await openTown(context)
  const [admin, member] = [await phone({width: 1280, height: 800}), await phone()]
  await enter(admin, 'admin@example.org')
  await button(admin, 'Admin').click()
  await admin.getByText('Banner message').click()
  await button(admin, 'I can help').click()
  await admin.getByRole('combobox', {name: 'Action'}).click()
  await admin.getByText('PDF Document', {exact: true}).last().click()
  const [chooser] = await Promise.all([
    admin.waitForEvent('filechooser'),
    admin.getByText(/^(Upload|Replace) PDF/).click(),
  ])
  await chooser.setFiles('server/seeds/pictures/guide.pdf')
  await button(admin, 'guide.pdf').waitFor()
  await button(admin, '✓ Done').click()
  await button(admin, 'Save').click()
  await admin.getByText('The banner message has been enabled.').waitFor()

  await enter(member, 'member@example.org')
  await button(member, 'guide.pdf').click()
  const page = member.getByTitle('Web page')
  await page.waitFor()
  match((await page.getAttribute('src')) ?? '', /\.pdf\?/)
})
