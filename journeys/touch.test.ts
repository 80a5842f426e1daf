import {equal, ok} from 'node:assert/strict'
import {test} from 'node:test'
import {button, openTown} from './phone.ts'

/** Touches activate a small control within this distance from its centre, in pixels. */
const reach = 22

test('a touch next to a text link activates it, unless it hits another control', async context => {
  const {phone} = await openTown(context)
  const visitor = await phone()
  const finger = await visitor.context().newCDPSession(visitor)
  const tap = async (x: number, y: number) => {
    await finger.send('Input.dispatchTouchEvent', {type: 'touchStart', touchPoints: [{x, y}]})
    await finger.send('Input.dispatchTouchEvent', {type: 'touchEnd', touchPoints: []})
  }

  await visitor.getByText('join an app').click()
  await visitor.getByText('Riverbend Rowing Club').click()
  await button(visitor, 'Join').click()
  const link = visitor.getByText('How do I find my invitation code?')
  // Makes the link tiny. Chromium itself corrects touches that just miss a larger link, so the test would pass even
  // without the code that it checks.
  await link.evaluate(element => Object.assign(element.style, {padding: '0', height: '4px', overflow: 'hidden'}))
  // Waits until the link has stopped moving.
  await link.hover()
  const [linkBox, fieldBox] = [await link.boundingBox(), await visitor.getByLabel('Invitation code').boundingBox()]
  ok(linkBox && fieldBox)
  const [x, y] = [linkBox.x + linkBox.width / 2, linkBox.y + linkBox.height / 2]
  const [above, below] = [y - reach + 1, y + reach - 1]
  ok(above < fieldBox.y + fieldBox.height, 'The text field is out of reach')
  await tap(x, above)
  await visitor.locator('input:focus').waitFor()
  // A mouse points precisely, so a click next to the link does nothing.
  await visitor.mouse.click(x, below)
  equal(await button(visitor, 'OK').count(), 0)

  await tap(x, below)
  await button(visitor, 'OK').click()
  await button(visitor, 'Join without code').click()
  await visitor.getByText('Select the account type you most identify with.').waitFor()
})
