import {equal, notEqual} from 'node:assert/strict'
import {test} from 'node:test'
import {button, enter, openTown} from './phone.ts'

test('members see an app’s new name and colours at their next start', async context => {
  const {phone} = await openTown(context)
  const [creator, member] = [await phone(), await phone()]
  await enter(creator, 'creator@example.org')
  await creator.getByRole('button', {name: 'Admin'}).click()
  await creator.getByText('App settings & design').click()
  await creator.getByLabel('App Name').fill('Maple Hollow Academy')
  await creator.getByRole('button', {name: 'Navigation Bar Color'}).click()
  await creator.getByLabel('Navigation Bar Color').fill('#112233')
  await creator.getByText('Phone numbers are required').click()
  await creator.goBack()
  await creator.getByText('Leave this screen?').waitFor()
  await button(creator, 'Stay').click()
  await creator.getByRole('button', {name: 'Save Changes'}).click()
  await creator.getByText('App settings updated 👍').waitFor()
  // Escape doesn't close this dialog: the app has to reload, since all open screens still have the old settings.
  await creator.keyboard.press('Escape')
  await creator.getByRole('button', {name: 'Reload App'}).click()
  await creator.getByRole('heading', {name: 'Maple Hollow Academy'}).waitFor()

  await enter(member, 'member@example.org', 'Maple Hollow Academy')
  const title = member.getByRole('heading', {name: 'Maple Hollow Academy'})
  await title.waitFor()
  const background = await title.evaluate(element => {
    const colorOf = (candidate: Element): string => {
      const {backgroundColor} = getComputedStyle(candidate)
      return backgroundColor === 'rgba(0, 0, 0, 0)' && candidate.parentElement
        ? colorOf(candidate.parentElement)
        : backgroundColor
    }
    return colorOf(element)
  })
  equal(background, 'rgb(17, 34, 51)')
})

test('in high contrast mode, the selected option can be recognized', async context => {
  const {ownPhone} = await openTown(context)
  // A page that no other test reuses, since it stays in high contrast mode.
  const marisol = await ownPhone()
  await marisol.emulateMedia({forcedColors: 'active'})
  await enter(marisol, 'creator@example.org')
  await button(marisol, 'Admin').click()
  await button(marisol, 'App settings & design').click()
  const selected = marisol.getByRole('radio', {name: 'Show Search Bar?: Show', checked: true})
  // Without a colour of its own, the selected option would be white like the other one.
  notEqual(await selected.evaluate(option => getComputedStyle(option).backgroundColor), 'rgb(255, 255, 255)')
})
