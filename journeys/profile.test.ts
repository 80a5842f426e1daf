import {test} from 'node:test'
import {button, enter, openTown} from './phone.ts'

test('a member changes account type, e-mail and password, and comes back to it all', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  const press = (name: string) => page.getByRole('button', {name}).last().click()
  const back = () => press('Go back')
  const openProfile = async () => {
    await press('Menu')
    await page.getByText('Profile & preferences').click()
  }

  await enter(page, 'member@example.org')
  await openProfile()
  await page.getByText('My profile').click()

  await page.getByLabel('Account Type').click()
  await page.getByText('Teacher').click()
  await page.getByLabel('Email').fill('nora@example.org')
  await page.getByLabel('Account Type Passcode').fill('CHEESE')
  await press('Save Changes')
  await page.getByText('Try a different passcode').waitFor()
  await press('OK')
  await page.getByLabel('Account Type Passcode').fill('CHALK')
  await press('Save Changes')
  await press('💥 Overwrite')
  await back()

  await page.getByText('Account settings').click()
  await page.getByLabel('Current Password').fill('maplehollow')
  await page.getByLabel('New Password', {exact: true}).fill('oakhollow')
  await page.getByLabel('Confirm New Password').fill('oakhollow')
  await press('Update Password')
  await page.getByText('Your password has been updated!').waitFor()
  await press('OK')
  await back()
  await page.getByText('TEACHERS’ ROOM').waitFor()

  await openProfile()
  await page.getByText('Sign out').click()
  await page.getByRole('alertdialog').getByText('Sign out', {exact: true}).click()
  await enter(page, 'nora@example.org', 'Maple Hollow School', 'oakhollow')
  await page.getByText('TEACHERS’ ROOM').waitFor()
})

test('who was removed meanwhile doesn’t become a member again by saving their profile', async context => {
  const {phone} = await openTown(context)
  const [lucia, marisol] = [await phone(), await phone()]
  await enter(lucia, 'lucia@example.org')
  await button(lucia, 'Menu').click()
  await lucia.getByText('Profile & preferences').click()
  await lucia.getByText('My profile').click()
  await lucia.getByLabel('First Name').fill('Luz')

  await enter(marisol, 'creator@example.org')
  await button(marisol, 'Admin').click()
  await button(marisol, 'All members').click()
  await marisol.getByText('Lucía Ferrer').click()
  await button(marisol, 'Delete Member').click()
  await button(marisol, '💥 Delete').click()
  await marisol.getByText('Lucía Ferrer').waitFor({state: 'detached'})

  await button(lucia, 'Save Changes').click()
  await lucia.getByText("You're no longer a member of this app").waitFor()
  await button(lucia, 'OK').click()
  await button(lucia, 'Join').waitFor()
})
