import {inviteesIn} from './invitees'

const known = new Set(['nora@example.org'])

test.each([
  ['', [], [0, 0, 0]],
  [' , ,\n', [], [0, 0, 0]],
  ['a@b.org, <c@d.org>\nA@b.org', ['a@b.org', 'c@d.org', 'A@b.org'], [0, 0, 0]],
  ['a@b.org,a@b.org,a@b,a@b@c.org', ['a@b.org'], [2, 1, 0]],
  ['nora@example.org\tnora@example.org', [], [0, 1, 1]],
])('%j invites %j', (text, emails, [invalidCount, duplicateCount, existingCount]) => {
  expect(inviteesIn(text, known)).toEqual({emails, invalidCount, duplicateCount, existingCount})
})
