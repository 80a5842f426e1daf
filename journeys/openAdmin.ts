import type {Page} from 'playwright-core'
import {button, enter, tallWindow} from './phone.ts'

/** Logs in on the platform's welcome screen, enters an app and opens an entry of its admin menu. */
export async function openAdmin(page: Page, email: string, entry: string, app?: string) {
  await enter(page, email, app)
  await button(page, 'Admin').click()
  await page.getByText(entry, {exact: true}).click()
}

/** Logs in as two admins, Marisol and Theo, and opens the same member on a page of each. Returns both pages. */
export async function openMemberAsTwoAdmins(phone: (size: typeof tallWindow) => Promise<Page>, name: string) {
  const open = async (email: string) => {
    const page = await phone(tallWindow)
    await openAdmin(page, email, 'All members')
    await page.getByRole('button').filter({hasText: name}).click()
    await page.getByLabel('Internal Notes').waitFor()
    return page
  }
  return Promise.all([open('creator@example.org'), open('admin@example.org')])
}

/** Logs in as an admin of Maple Hollow School and opens its only scheduled notification in the composer. */
export async function editScheduledNotification(page: Page, email: string) {
  await openAdmin(page, email, 'Scheduled notifications (1)')
  await button(page, 'Edit').click()
}

/** Opens a new bill for the account of Tess, which Sam pays, from the home screen of Otter Creek Elementary. */
export async function openBillForTess(page: Page) {
  await button(page, 'Admin').click()
  await button(page, 'All children').click()
  await page.getByText('Tess Novak').click()
  await button(page, "Bill Tess's Account").click()
}
