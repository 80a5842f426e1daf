import {act, renderHook} from '@testing-library/react-native'
import {Database} from '#/services/Database'
import {inviteesIn} from './invitees'
import {useInvitees} from './useInvitees'

jest.mock('#/data/backend', () => ({}))

const known = new Set(['nora@example.org'])

test.each([
  ['', [], [0, 0, 0]],
  [' , ,\n', [], [0, 0, 0]],
  ['a@b.org, <c@d.org>\nA@b.org', ['a@b.org', 'c@d.org'], [0, 1, 0]],
  ['a@b.org,a@b.org,a@b,a@b@c.org', ['a@b.org'], [2, 1, 0]],
  ['Nora@example.org\tnora@example.org', [], [0, 1, 1]],
])('%j invites %j', (text, emails, [invalidCount, duplicateCount, existingCount]) => {
  expect(inviteesIn(text, known)).toEqual({emails, invalidCount, duplicateCount, existingCount})
})

test('who is here already drops out of a list that was typed before that was known', async () => {
  let answer = (_: {uid: string; email: string; isSuperAdmin: boolean}[]) => {}
  jest.spyOn(Database, 'fetchAllUsers').mockReturnValue(new Promise(resolve => (answer = resolve)))
  jest.spyOn(Database, 'fetchAllUserInvitations').mockResolvedValue(null)
  const {result} = await renderHook(() => useInvitees('nora@example.org'))
  expect(result.current.emails).toHaveLength(1)

  await act(async () => answer([{uid: 'nora', email: 'nora@example.org', isSuperAdmin: false}]))
  expect(result.current).toMatchObject({emails: [], existingCount: 1})
})
