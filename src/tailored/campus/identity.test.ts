import {digestOf, fullID, identityOf, isVaccinated} from './identity'

test('employees enter only the end of their id, and the campus lists people by the digest of the full id', async () => {
  expect(identityOf({type: 'faculty', schoolID: '1234'})).toMatchObject({type: 'employee', id: '1234'})
  expect(identityOf({type: 'alum'}).type).toBe('student')
  expect(fullID({type: 'employee', id: '1234'})).toBe('100001234')
  // The MD5 digest of "1234".
  await expect(digestOf({type: 'student', id: '1234'})).resolves.toBe('81dc9bdb52d04dc20036dbd8313ed055')
  // The id isn't trimmed.
  await expect(digestOf({type: 'student', id: '1234 '})).resolves.not.toBe('81dc9bdb52d04dc20036dbd8313ed055')
})

test.each([
  [undefined, false],
  [new Date(Date.now() + 60_000), true],
  [new Date(Date.now() - 60_000), false],
  // An entry with an invalid date never expires.
  [new Date('soon'), true],
])('vaccinated until %s: %s', (expiry, isValid) => expect(isVaccinated(expiry)).toBe(isValid))
