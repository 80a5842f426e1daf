import type {Page} from 'playwright-core'
import {button} from './phone.ts'

/** What was written, in its order. */
export const lines = (page: Page) => page.getByRole('log').getByText(/^(One|Two|Three|Four)$/)

/** From the home screen to whom the member may write to. */
export async function chooseChat(page: Page) {
  await button(page, 'Messages').click()
  await button(page, 'Write').click()
  await button(page, 'New Chat').click()
}

export async function write(page: Page, text: string) {
  await page.getByLabel('Message', {exact: true}).fill(text)
  await button(page, 'Send').click()
}
