import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {accounts} from '../server/seeds/people.ts'
import {button, demoWith, enter, openTown} from './phone.ts'

test('a member visits another app and returns to their own', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  const goBack = () => nora.getByRole('button', {name: 'Go back'}).last().click()

  await enter(nora, 'member@example.org')
  const icon = nora.getByRole('button', {name: 'LUNCH'}).locator('[aria-hidden]')
  const colorOfIcon = () => icon.evaluate(element => getComputedStyle(element).color)
  const ownColor = await colorOfIcon()
  await nora.getByRole('button', {name: 'Menu'}).click()
  await nora.getByText('Join another spot').click()
  await nora.getByText('Larkspur Montessori').last().click()
  await nora.getByText('Drop into another community').waitFor({state: 'hidden'})
  // She looks at another program meanwhile. The home screen below then renders in the colours of the visited app.
  for (const state of ['hidden', 'visible']) {
    await nora.evaluate(visibilityState => {
      Object.defineProperty(document, 'visibilityState', {value: visibilityState, configurable: true})
      document.dispatchEvent(new Event('visibilitychange'))
    }, state)
  }
  await goBack()
  await nora.getByText('Drop into another community').waitFor()
  await goBack()

  await nora.getByText('MAPLE HOLLOW SCHOOL', {exact: true}).waitFor()
  equal(await colorOfIcon(), ownColor)
  await nora.getByText('LUNCH').click()
  await nora.getByText('Monday').waitFor()
})

test('a button to another app asks before unsaved input is lost', async context => {
  const firstBlock = '/apps/MapleHollowSchool/content/allPortals/content/absence/content/0'
  const buttonToClub = {type: 'button_app_switcher', title: 'To the rowing club', appID: 'RiverbendRowing'}
  const {phone} = await openTown(context, {seed: demoWith({[firstBlock]: buttonToClub})})
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await nora.getByText('REPORT AN ABSENCE').click()
  const name = nora.getByLabel('Child’s name')
  await name.fill('Juno')
  await button(nora, 'To the rowing club').click()
  await button(nora, 'Stay').click()
  equal(await name.inputValue(), 'Juno')
  await nora.goBack()
  await button(nora, 'Leave').click()
  await nora.getByText('LUNCH', {exact: true}).click()
  await nora.getByText('Monday').waitFor()
  await nora.goBack()

  await nora.getByText('REPORT AN ABSENCE').click()
  await name.fill('Juno')
  await button(nora, 'To the rowing club').click()
  await button(nora, 'Leave').click()
  await nora.getByText('TRAINING').waitFor()
})

test('going back from another app returns to the screen that opened it, even with an unsent message', async context => {
  const firstBlock = '/apps/MapleHollowSchool/content/allPortals/content/thisWeek/content/0'
  const buttonToNursery = {type: 'button_app_switcher', title: 'To the nursery', appID: 'LarkspurMontessori'}
  const {phone} = await openTown(context, {seed: demoWith({[firstBlock]: buttonToNursery})})
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await button(nora, 'Messages').click()
  await nora.getByText('Priya Raman').click()
  await nora.getByLabel('Message', {exact: true}).fill('Unsent')
  await nora.goBack()
  await nora.goBack()
  await nora.getByText('THIS WEEK').click()
  await button(nora, 'To the nursery').click()
  await button(nora, 'Join').waitFor()
  await nora.goBack()
  // Closes the screen "Switching apps...", which was below the other app's first screen.
  await button(nora, 'Done').click()
  await button(nora, 'To the nursery').waitFor()
})

test('a link to a screen of another app opens that app', async context => {
  // An admin has asked all members to choose their groups again. That question must not replace the linked screen.
  const task = `/apps/MapleHollowSchool/users/${accounts.nora.uid}/tasks/todo/registerForGroups`
  const {phone, server} = await openTown(context, {seed: demoWith({[task]: true})})
  const nora = await phone()
  await enter(nora, 'member@example.org', 'Fallowmere College')
  await nora.getByText('ROOM CHECK-IN').waitFor()
  await nora.goto(`${server.origin}/screen?app=MapleHollowSchool&type=dynamic&navName=thisWeek`)
  await nora.getByText('Here is what is happening at Maple Hollow').waitFor()
})
