import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, enter, openTown, tallWindow, until} from './phone.ts'

const club = 'Old Mill Players'

async function logIn(page: Page, email: string) {
  await button(page, 'Log in').click()
  await page.getByLabel('Email Address').fill(email)
  await page.getByLabel('Password').fill('maplehollow')
  await button(page, 'Log in').last().click()
}

/** Checks that the admin menu shows the row for `privilege`, but not the row for `otherPrivilege`. */
async function checkPrivilege(page: Page, privilege: string, otherPrivilege: string) {
  await button(page, 'Admin').click()
  await button(page, privilege).waitFor()
  await button(page, otherPrivilege).waitFor({state: 'detached'})
}

test('people who were invited to a private app can join with or without an account, and log in on other devices', async context => {
  const {phone, sent, server} = await openTown(context)
  const emailTo = (address: string) => until(async () => (await sent('email')).find(({to}) => to === address))
  const lucia = await phone(tallWindow)
  await enter(lucia, 'lucia@example.org', club)
  await button(lucia, 'Admin').click()
  for (const [person, privilege] of [
    ['Whitfield, Ivy <ivy@example.org>;', 'Banner message'],
    ['June Park <june@example.com>', 'Send notification'],
  ] as const) {
    await button(lucia, 'Invite members').click()
    await lucia.getByLabel('Emails').fill(person)
    await lucia.getByRole('checkbox', {name: privilege}).click()
    await button(lucia, 'Send 1 invitation').click()
    await button(lucia, 'Done').click()
  }

  // Lucia corrects June's address. The screen says that no invitation has gone there yet, also when it is reopened.
  const openJune = () => lucia.getByRole('button').filter({hasText: 'june@'}).click()
  await button(lucia, 'All members').click()
  await openJune()
  await lucia.getByPlaceholder('Email', {exact: true}).fill('june@example.org')
  await button(lucia, 'Save email').click()
  await lucia.getByText('Nothing has gone to june@example.org yet').waitFor()
  await button(lucia, 'Go back').click()
  await openJune()
  await button(lucia, 'Send Invitation').click()
  await lucia.getByText('Nothing has gone to').waitFor({state: 'detached'})
  await lucia.getByText('Sent another invitation email').waitFor()
  await button(lucia, 'Go back').click()
  await button(lucia, 'Go back').click()

  // People with an account log in first. They aren't members yet.
  const ivy = await phone()
  await ivy.goto((await emailTo('ivy@example.org')).link ?? '')
  await logIn(ivy, 'ivy@example.org')
  await ivy.getByText('Now you can join Old Mill with its passcode.').waitFor()
  await button(ivy, 'OK').click()
  await button(ivy, 'Submit').click()
  await button(ivy, 'Join').click()
  await button(ivy, 'Next').click()
  await button(ivy, 'Continue').click()
  await ivy.getByLabel('Your Full Name').fill('Ivy Whitfield')
  await button(ivy, 'Join this app').click()
  await checkPrivilege(ivy, 'Banner message', 'Send notification')

  // People without an account enter the code from the e-mail when they join. On other devices, they only log in.
  const june = await phone()
  const code = /code: (\w+)/.exec((await emailTo('june@example.org')).text)?.[1] ?? ''
  await june.getByText('join an app').click()
  await june.getByText(club).click()
  await june.getByLabel('Passcode').fill(code)
  await button(june, 'Submit').click()
  await button(june, 'Join').click()
  await button(june, 'Next').click()
  await button(june, 'Continue').click()
  await june.getByLabel('Your Full Name').fill('June Park')
  await june.getByLabel('Password').fill('maplehollow')
  await button(june, 'Sign up').click()
  await checkPrivilege(june, 'Send notification', 'Banner message')

  await button(lucia, 'Send notification').click()
  await lucia.getByLabel('Message title').fill('Curtain up at eight')
  await button(lucia, 'Send').click()
  const mail = await until(async () =>
    (await sent('email')).find(({to, subject}) => to === 'june@example.org' && subject === 'Curtain up at eight'),
  )
  const juneTablet = await phone()
  await juneTablet.goto(server.origin + new URL(mail.link ?? '').search)
  await logIn(juneTablet, 'june@example.org')
  await button(juneTablet, 'Got it, thanks.').click()
  await checkPrivilege(juneTablet, 'Send notification', 'Banner message')
})
