import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {everyPrivilege, member, uidOf} from '../server/seeds/people.ts'
import {button, demoWith, enter, logIn, openTown} from './phone.ts'

const club = 'Riverbend Rowing Club'

/** Adds a tile for a screen that only the platform's staff may use. */
const seed = demoWith({
  '/apps/RiverbendRowing/content/allPortals/metadata/superAdminDashboard': {txtName: 'Powers', portalType: 'native'},
  '/apps/RiverbendRowing/userAccountConfig/accountTypes/member/defaultPortals': ['superAdminDashboard'],
})

test('staff hide an app from the directory, set its credits and fee, and start a release', async context => {
  const {phone, fault} = await openTown(context, {seed})
  const robin = await phone()
  await enter(robin, 'staff@example.org', club)
  await robin.getByText('POWERS').click()

  // The checkboxes are the directories in which the club is listed.
  await robin.getByRole('checkbox', {name: 'Vantilo', exact: true}).click()
  const visitor = await phone()
  await visitor.getByText('join an app').click()
  await visitor.getByText('Maple Hollow School').waitFor()
  await visitor.getByText(club).waitFor({state: 'detached'})

  await robin.getByPlaceholder('Enter a new value here').fill('500')
  await button(robin, 'Set Phone Credits').click()
  await robin.getByText('Current: 500').waitFor()

  const fee = robin.getByLabel('Vantilo Fee: Overall Percent')
  await fee.fill('')
  await fee.pressSequentially('1.50')
  await button(robin, 'Save').click()
  await robin.getByText('Vantilo takes 1.5% of every transaction').waitFor()

  await robin.getByRole('radio', {name: 'publish'}).click()
  await robin.getByRole('radio', {name: 'Specific app(s)'}).click()
  await robin.getByRole('checkbox', {name: 'k12web'}).click()
  await robin.getByRole('checkbox', {name: 'Ridgecombe v1'}).click()
  // Forgemill is the release pipeline.
  const commands: string[] = []
  robin.on('request', request => {
    if (request.url().endsWith('trigger-forgemill')) commands.push(request.postDataJSON().command)
  })
  await fault({endpoint: 'trigger-forgemill', delay: 700})
  await robin.getByLabel('Command').press('Enter')
  await button(robin, '▶ EXECUTE').dblclick({force: true})
  await robin.getByText('✅ Forgemill triggered successfully!').waitFor()
  equal(commands.length, 1)
})

test('the staff screen is empty for other people', async context => {
  const {phone} = await openTown(context, {seed})
  const nora = await phone()
  await enter(nora, 'member@example.org', club)
  await nora.getByText('POWERS').click()
  await button(nora, 'Go back').last().waitFor()
  await nora.getByText('Total Vantilo Apps').waitFor({state: 'detached'})
})

const appID = 'LarkspurMontessori'
const people = {
  ...member('marisol', 30, {type: 'parent', privileges: everyPrivilege}),
  ...member('robin', 9, {type: 'parent', privileges: everyPrivilege}),
}
/**
 * Marisol is the creator of an unpublished app in the Lindenleaf edition, and joined it 30 days ago. Robin, who is
 * staff, joined it 9 days ago.
 */
const withEdition = demoWith({
  ...Object.fromEntries(Object.entries(people).map(([uid, person]) => [`/apps/${appID}/users/${uid}`, person])),
  [`/appsMetadata/${appID}/public`]: false,
  [`/appsMetadata/${appID}/creator`]: uidOf('marisol'),
  // In the demo data, this app has no owner yet.
  [`/apps/${appID}/content/globalConfig/appIsUnclaimed`]: null,
})

test('if staff disable publishing in an edition, creators see a notice instead of the switch', async context => {
  const {phone} = await openTown(context, {seed: withEdition})
  const [staff, creator] = [await phone(), await phone()]
  // The device was last used in this edition.
  await staff.evaluate(() => localStorage.setItem('vantilo-metaAppID', 'lindenleaf'))
  await logIn(staff, 'staff@example.org')
  await staff.getByText('Larkspur Montessori').click()
  await button(staff, 'Admin').waitFor()
  // The app switches to the stored edition when it starts.
  await staff.reload()
  await button(staff, 'Admin').click()
  await staff.getByText('Super admin zone').click()
  await staff.getByRole('checkbox', {name: 'Allow publishing spots'}).click()
  await button(staff, 'Go back').last().click()
  await staff.getByText('Super admin zone').click()
  await staff.getByRole('checkbox', {name: 'Allow publishing spots', checked: false}).waitFor()

  await logIn(creator, 'creator@example.org')
  await creator.getByText('Larkspur Montessori').click()
  await button(creator, 'Admin').click()
  await creator.getByText('Publishing & privacy').click()
  await creator.getByText('publishes new apps itself at the moment').waitFor()
  equal(await creator.getByText('Published', {exact: true}).count(), 0)
})
