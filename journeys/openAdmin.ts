import type {Page} from 'playwright-core'
import {button, enter, tallWindow} from './phone.ts'

/** Logs in on the platform's welcome screen, enters an app and opens an entry of its admin menu. */
export async function openAdmin(page: Page, email: string, entry: string, app?: string) {
  await enter(page, email, app)
  await button(page, 'Admin').click()
  await page.getByText(entry, {exact: true}).click()
}

/** Opens the same member for two admins: the school's head and its office. */
export async function openMember(phone: (size: typeof tallWindow) => Promise<Page>, name: string) {
  const open = async (email: string) => {
    const page = await phone(tallWindow)
    await openAdmin(page, email, 'All members')
    await page.getByRole('button').filter({hasText: name}).click()
    await page.getByLabel('Internal Notes').waitFor()
    return page
  }
  return Promise.all([open('creator@example.org'), open('admin@example.org')])
}
