import type {Page} from 'playwright-core'
import {button, enter} from './phone.ts'

/** Shows long pages whole. */
export const tall = {width: 400, height: 1800}

/** From the platform's welcome to an entry of an app's admin menu. */
export async function openAdmin(page: Page, email: string, entry: string, app?: string) {
  await enter(page, email, app)
  await button(page, 'Admin').click()
  await page.getByText(entry, {exact: true}).click()
}

/** The school's head and its office both have this member open. */
export async function openMember(phone: (size: typeof tall) => Promise<Page>, name: string) {
  const open = async (email: string) => {
    const page = await phone(tall)
    await openAdmin(page, email, 'All members')
    await page.getByRole('button').filter({hasText: name}).click()
    await page.getByLabel('Internal Notes').waitFor()
    return page
  }
  return Promise.all([open('creator@example.org'), open('admin@example.org')])
}
