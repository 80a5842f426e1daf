import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {button, demoWith, enter, openTown} from './phone.ts'

test('a member visits another app and returns to their own', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  const goBack = () => page.getByRole('button', {name: 'Go back'}).last().click()

  await enter(page, 'member@example.org')
  await page.getByRole('button', {name: 'Menu'}).click()
  await page.getByText('Join another spot').click()
  await page.getByText('Larkspur Montessori').last().click()
  await page.getByText('Drop into another community').waitFor({state: 'hidden'})
  await goBack()
  await page.getByText('Drop into another community').waitFor()
  await goBack()

  await page.getByText('MAPLE HOLLOW SCHOOL', {exact: true}).waitFor()
  await page.getByText('LUNCH').click()
  await page.getByText('Monday').waitFor()
})

test('unsaved input is confirmed before another app opens', async context => {
  const form = '/apps/MapleHollowSchool/content/allPortals/content/absence/content/0'
  const rowing = {type: 'button_app_switcher', title: 'To the rowing club', appID: 'RiverbendRowing'}
  const {phone} = await openTown(context, {seed: demoWith({[form]: rowing})})
  const page = await phone()
  await enter(page, 'member@example.org')
  await page.getByText('REPORT AN ABSENCE').click()
  const name = page.getByLabel('Child’s name')
  await name.fill('Juno')
  await button(page, 'To the rowing club').click()
  await button(page, 'Stay').click()
  equal(await name.inputValue(), 'Juno')
  await page.goBack()
  await button(page, 'Leave').click()
  await page.getByText('LUNCH', {exact: true}).click()
  await page.getByText('Monday').waitFor()
  await page.goBack()

  await page.getByText('REPORT AN ABSENCE').click()
  await name.fill('Juno')
  await button(page, 'To the rowing club').click()
  await button(page, 'Leave').click()
  await page.getByText('TRAINING').waitFor()
})

test('going back from another app leads to the screen with the button, even if a chat message is unsent', async context => {
  const screen = '/apps/MapleHollowSchool/content/allPortals/content/thisWeek/content/0'
  const nursery = {type: 'button_app_switcher', title: 'To the nursery', appID: 'LarkspurMontessori'}
  const {phone} = await openTown(context, {seed: demoWith({[screen]: nursery})})
  const page = await phone()
  await enter(page, 'member@example.org')
  await button(page, 'Messages').click()
  await page.getByText('Priya Raman').click()
  await page.getByLabel('Message', {exact: true}).fill('Unsent')
  await page.goBack()
  await page.goBack()
  await page.getByText('THIS WEEK').click()
  await button(page, 'To the nursery').click()
  await button(page, 'Join').waitFor()
  await page.goBack()
  await button(page, 'Done').click()
  await button(page, 'To the nursery').waitFor()
})

test('a link to a screen of another app opens that app', async context => {
  const {phone, server} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org', 'Fallowmere College')
  await page.getByText('ROOM CHECK-IN').waitFor()
  await page.goto(`${server.origin}/screen?app=MapleHollowSchool&type=dynamic&navName=thisWeek`)
  await page.getByText('Here is what is happening at Maple Hollow').waitFor()
})
