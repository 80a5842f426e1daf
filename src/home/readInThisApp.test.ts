import {getDatabaseAppID, setDatabaseAppID} from '#/core/currentApp'
import {readInThisApp} from './readInThisApp'

test.each([
  ['a result', (appID: string) => Promise.resolve(appID)],
  ['a refusal', (appID: string) => (appID === 'club' ? Promise.reject(new Error('Members only')) : appID)],
])('%s from another app that was opened in the meantime is ignored', async (_, replyOf) => {
  setDatabaseAppID('school')
  const result = readInThisApp(async () => {
    await Promise.resolve()
    return replyOf(getDatabaseAppID())
  })

  setDatabaseAppID('club')
  await new Promise(setImmediate)
  setDatabaseAppID('school')
  expect(await result).toBe('school')
})
