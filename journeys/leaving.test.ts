import {deepEqual, equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {FileChooser, Page} from 'playwright-core'
import {button, enter, openTown} from './phone.ts'

/** Delays all uploads of this page until the returned function is called. */
async function holdUploads(page: Page) {
  let release = () => {}
  const released = new Promise<void>(resolve => (release = resolve))
  await page.route(/\/v0\/b\//, async route => {
    if (route.request().method() === 'POST') await released
    await route.continue()
  })
  return release
}

async function uploadFile(page: Page, name: string, file: Parameters<FileChooser['setFiles']>[0]) {
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button(page, name).click()])
  await chooser.setFiles(file)
}

/** Tries to reload the page and cancels if the browser asks. Returns the types of the dialogs that appeared. */
async function tryToReload(page: Page) {
  const dialogTypes: string[] = []
  page.once('dialog', dialog => {
    dialogTypes.push(dialog.type())
    void dialog.dismiss()
  })
  // A canceled reload never finishes.
  await page.reload({timeout: 2000}).catch(() => {})
  return dialogTypes
}

test('a new screen gets its PDF and icon, even if the editor closes before they are uploaded', async context => {
  const {phone} = await openTown(context)
  const [admin, member] = [await phone(), await phone()]
  await enter(admin, 'admin@example.org')
  await button(admin, 'Admin').click()
  await admin.getByText('All screens').click()
  await admin.getByText('Make New Screen').click()
  await button(admin, 'Upload PDF').click()
  await admin.getByLabel('Title').fill('Lunch Menu')

  const release = await holdUploads(admin)
  await uploadFile(admin, 'Upload PDF', {
    name: 'menu.pdf',
    mimeType: 'application/pdf',
    buffer: Buffer.from('%PDF-1.4'),
  })
  await button(admin, 'Icon').click()
  await admin.getByText('set a custom icon', {exact: true}).click()
  await uploadFile(admin, 'Upload Image', 'resources/pictures/envelope.png')
  await admin.getByText('0% uploaded...').waitFor()
  await button(admin, 'Create').click()
  await admin.getByText('The new screen has been created').waitFor()
  deepEqual(await tryToReload(admin), ['beforeunload'])
  await button(admin, 'Add for Everyone').click()
  await button(admin, 'Add as the first portal').click()
  release()
  await admin.getByText("This portal has been added to everyone's home screen.").waitFor()

  await enter(member, 'member@example.org')
  await member.locator('img[src*="uploads"]').waitFor({state: 'attached'})
  await member.getByText('LUNCH MENU').click()
  await member.locator('iframe[src*=".pdf"]').waitFor()
  deepEqual(await tryToReload(admin), [])
})

test('an unsent post survives a tap outside its sheet, and the browser asks before closing the page', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await nora.getByText('PARENTS’ CHAT').click()
  await button(nora, 'New Message').click()
  const field = nora.getByPlaceholder('Write your message here')
  await field.fill('Half a thought')
  deepEqual(await tryToReload(nora), ['beforeunload'])
  await nora.mouse.click(200, 60)
  await field.waitFor({state: 'detached'})
  deepEqual(await tryToReload(nora), ['beforeunload'])

  await button(nora, 'New Message').click()
  equal(await field.inputValue(), 'Half a thought')
  await button(nora, 'Post').click()
  await field.waitFor({state: 'detached'})
  await button(nora, 'New Message').click()
  equal(await field.inputValue(), '')
})

test('a chat message that was written offline is sent at the next start', async context => {
  // No other test reuses the page of `ownPhone`, so its connection may be intercepted.
  const {phone, ownPhone} = await openTown(context)
  const [nora, priya] = [await ownPhone(), await phone()]
  let isOnline = true
  await nora.routeWebSocket(/\.ws/, phoneSide => {
    const serverSide = phoneSide.connectToServer()
    phoneSide.onMessage(message => void (isOnline && serverSide.send(message)))
  })
  await nora.reload()
  await Promise.all([enter(nora, 'member@example.org'), enter(priya, 'priya@example.org')])
  for (const [page, other] of [
    [nora, 'Priya Raman'],
    [priya, 'Nora Whitfield'],
  ] as const) {
    await button(page, 'Messages').click()
    await page.getByText(other).click()
  }
  await nora.getByText('There is always room').waitFor()

  isOnline = false
  await nora.getByLabel('Message', {exact: true}).fill('On our way')
  await button(nora, 'Send').click()
  await nora.getByText('Waiting for the internet').waitFor()
  isOnline = true
  deepEqual(await tryToReload(nora), [])
  await priya.getByRole('log').getByText('On our way').waitFor()
})
