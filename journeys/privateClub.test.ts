import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, enter, openTown, until} from './phone.ts'

const club = 'Old Mill Players'

async function logIn(page: Page, email: string) {
  await button(page, 'Log in').click()
  await page.getByLabel('Email Address').fill(email)
  await page.getByLabel('Password').fill('maplehollow')
  await button(page, 'Log in').last().click()
}

/** Checks that the admin menu contains the privilege of this person's invitation, but not the one of the other's. */
async function checkPrivilege(page: Page, privilege: string, others: string) {
  await button(page, 'Admin').click()
  await button(page, privilege).waitFor()
  await button(page, others).waitFor({state: 'detached'})
}

test('people who were invited to a private app can join with or without an account, and log in on other devices', async context => {
  const {phone, sent, server} = await openTown(context)
  const emailTo = (address: string) => until(async () => (await sent('email')).find(({to}) => to === address))
  const office = await phone({width: 400, height: 1600})
  await enter(office, 'lucia@example.org', club)
  await button(office, 'Admin').click()
  for (const [person, privilege] of [
    ['Whitfield, Ivy <ivy@example.org>;', 'Banner message'],
    ['June Park <june@example.com>', 'Send notification'],
  ] as const) {
    await button(office, 'Invite members').click()
    await office.getByLabel('Emails').fill(person)
    await office.getByRole('checkbox', {name: privilege}).click()
    await button(office, 'Send 1 invitation').click()
    await button(office, 'Done').click()
  }

  // The new address has got no invitation yet, and the screen still says so when it is opened again.
  const june = () => office.getByRole('button').filter({hasText: 'june@'}).click()
  await button(office, 'All members').click()
  await june()
  await office.getByPlaceholder('Email', {exact: true}).fill('june@example.org')
  await button(office, 'Save email').click()
  await office.getByText('Nothing has gone to june@example.org yet').waitFor()
  await button(office, 'Go back').click()
  await june()
  await button(office, 'Send Invitation').click()
  await office.getByText('Nothing has gone to').waitFor({state: 'detached'})
  await office.getByText('Sent another invitation email').waitFor()
  await button(office, 'Go back').click()
  await button(office, 'Go back').click()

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

  // People without an account enter the code from the e-mail once.
  const page = await phone()
  const code = /code: (\w+)/.exec((await emailTo('june@example.org')).text)?.[1] ?? ''
  await page.getByText('join an app').click()
  await page.getByText(club).click()
  await page.getByLabel('Passcode').fill(code)
  await button(page, 'Submit').click()
  await button(page, 'Join').click()
  await button(page, 'Next').click()
  await button(page, 'Continue').click()
  await page.getByLabel('Your Full Name').fill('June Park')
  await page.getByLabel('Password').fill('maplehollow')
  await button(page, 'Sign up').click()
  await checkPrivilege(page, 'Send notification', 'Banner message')

  await button(office, 'Send notification').click()
  await office.getByLabel('Message title').fill('Curtain up at eight')
  await button(office, 'Send').click()
  const mail = await until(async () =>
    (await sent('email')).find(({to, subject}) => to === 'june@example.org' && subject === 'Curtain up at eight'),
  )
  const tablet = await phone()
  await tablet.goto(server.origin + new URL(mail.link ?? '').search)
  await logIn(tablet, 'june@example.org')
  await button(tablet, 'Got it, thanks.').click()
  await checkPrivilege(tablet, 'Send notification', 'Banner message')
})
