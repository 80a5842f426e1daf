import {test} from 'node:test'
import type {Locator} from 'playwright-core'
import {button, openTown} from './phone.ts'

test('a touch next to a text link activates it, unless it hits another control', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  const finger = await page.context().newCDPSession(page)
  const centre = async (control: Locator) => {
    const {x, y, width, height} = (await control.boundingBox()) ?? {x: 0, y: 0, width: 0, height: 0}
    return {x: x + width / 2, y: y + height / 2}
  }
  const tap = async (point: {x: number; y: number}) => {
    await finger.send('Input.dispatchTouchEvent', {type: 'touchStart', touchPoints: [point]})
    await finger.send('Input.dispatchTouchEvent', {type: 'touchEnd', touchPoints: []})
  }

  await page.getByText('join an app').click()
  await page.getByText('Riverbend Rowing Club').click()
  await button(page, 'Join').click()
  const link = page.getByText('How do I find my invitation code?')
  // Waits until the link has stopped moving.
  await link.hover()
  const {x, y} = await centre(link)
  // The enlarged hit area is only for touches, since a mouse points precisely.
  await page.mouse.click(x, y + 20)
  await tap({x, y: (await centre(page.getByLabel('Invitation code'))).y})
  await page.locator('input:focus').waitFor()
  await tap({x, y: y + 20})
  await button(page, 'OK').click()
  await button(page, 'Join without code').click()
  await page.getByText('Select the account type you most identify with.').waitFor()
})
