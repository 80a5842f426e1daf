import {act, renderHook} from '@testing-library/react-native'
import {Database} from '#/services/Database'
import {splitInvitees} from './invitees'
import {useInvitees} from './useInvitees'

jest.mock('#/data/backend', () => ({}))

const existingEmails = new Set(['nora@example.org'])

test.each([
  ['', [], [], [], []],
  [' , ,\n', [], [], [], []],
  ['a@b.org, <c@d.org>\nA@b.org', ['a@b.org', 'c@d.org'], [], ['A@b.org'], []],
  ['a@b.org,a@b.org,a@b, mary a@b.org', ['a@b.org'], ['a@b', 'mary a@b.org'], ['a@b.org'], []],
  ['Nora@example.org\tnora@example.org', [], [], ['nora@example.org'], ['Nora@example.org']],
])('%j invites %j', (text, emails, invalid, duplicates, existing) => {
  expect(splitInvitees(text, existingEmails)).toEqual({emails, invalid, duplicates, existing})
})

test('existing members are skipped even if the text was typed before they had loaded', async () => {
  let answer = (_: {uid: string; email: string; isSuperAdmin: boolean}[]) => {}
  jest.spyOn(Database, 'fetchAllUsers').mockReturnValue(new Promise(resolve => (answer = resolve)))
  jest.spyOn(Database, 'fetchAllUserInvitations').mockResolvedValue(null)
  const {result} = await renderHook(() => useInvitees('nora@example.org'))
  expect(result.current.emails).toHaveLength(1)

  await act(async () => answer([{uid: 'nora', email: 'nora@example.org', isSuperAdmin: false}]))
  expect(result.current).toMatchObject({emails: [], existing: ['nora@example.org']})
})
