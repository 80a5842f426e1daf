import {getDatabaseAppID, setDatabaseAppID} from '#/core/currentApp'
import {showAlert} from '#/device/alert'
import {readInThisApp} from './readInThisApp'

jest.mock('#/device/alert', () => ({showAlert: jest.fn()}))

test.each([
  ['a result', (appID: string) => Promise.resolve(appID)],
  ['a refusal', (appID: string) => (appID === 'club' ? Promise.reject(new Error('Members only')) : appID)],
])('%s from another app that was opened in the meantime is ignored', async (_, finish) => {
  setDatabaseAppID('school')
  const found = readInThisApp(async () => {
    await Promise.resolve()
    return finish(getDatabaseAppID())
  })

  setDatabaseAppID('club')
  await new Promise(setImmediate)
  setDatabaseAppID('school')
  expect(await found).toBe('school')
  expect(showAlert).not.toHaveBeenCalled()
})
