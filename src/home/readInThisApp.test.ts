/*
 * Switches apps during a read to check that a stale result or error is dropped and the read
 * repeated.
 */
import {getDatabaseAppID, setDatabaseAppID} from '#/core/currentApp'
import {readInThisApp} from './readInThisApp'

test.each([
  ['a result', (appID: string) => Promise.resolve(appID)],
  ['a refusal', (appID: string) => (appID === 'club' ? Promise.reject(new Error('Members only')) : appID)],
])('%s from another app that is open in the meantime is ignored', async (_, replyOf) => {
  const read = async () => {
    // Postpones the reply until the synchronous switch to "club" below.
    await Promise.resolve()
    return replyOf(getDatabaseAppID())
  }
  setDatabaseAppID('school')
  const result = readInThisApp('school', read)

  setDatabaseAppID('club')
  const laterResult = readInThisApp('school', read)
  // Lets the club's reply arrive before the switch back.
  await new Promise(setImmediate)
  setDatabaseAppID('school')
  expect(await Promise.all([result, laterResult])).toEqual(['school', 'school'])
})
