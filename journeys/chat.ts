import type {Page} from 'playwright-core'
import {button} from './phone.ts'

/** The test messages in the open chat, in order. */
export const testMessages = (page: Page) => page.getByRole('log').getByText(/^(One|Two|Three|Four)$/)

/** Opens the list of people to whom the member may write, from the home screen. */
export async function openNewChat(page: Page) {
  await button(page, 'Messages').click()
  await button(page, 'Write').click()
  await button(page, 'New Chat').click()
}

export async function sendMessage(page: Page, text: string) {
  await page.getByLabel('Message', {exact: true}).fill(text)
  await button(page, 'Send').click()
}
