import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {enter, openTown} from './phone.ts'

test('an admin writes a banner, which members and the admin find on their home screens', async context => {
  const {phone} = await openTown(context)
  const [admin, member] = [await phone(), await phone()]
  await enter(admin, 'admin@example.org')
  await admin.getByText('Harvest Fair this Saturday').waitFor()
  await admin.getByRole('button', {name: 'Admin'}).click()
  await admin.getByText('Banner message').click()
  await admin.getByLabel('Text', {exact: true}).fill('No school today')
  // The tools below the text go away with it, and the button stays under the pointer.
  await admin.getByRole('checkbox', {name: 'Include an action button'}).click()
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
