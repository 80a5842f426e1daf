import {clientAs} from './testClients'

test('two members who choose at the same moment both get a place; a free-text answer takes none', async () => {
  const campus = 'FallowmereCollege'
  const phones = [await clientAs('member@example.org', campus), await clientAs('lucia@example.org', campus)]
  const list = ['COVIDTestAppointment', 'timeSlotOptions'] as const
  await Promise.all(phones.map(({Database}) => Database.reservePlace(...list, 'Monday, 4 pm')))
  for (const {Database} of phones) await Database.reservePlace(...list, 'Walk in any day')
  await phones[0]?.Database.reservePlace(...list, 'Whenever it rains')

  const uids = phones.map(({auth}) => auth.currentUser?.uid)
  const taken = (await phones[0]?.Database.fetchPlaceChoices(...list))?.map(({users = '[]'}) => JSON.parse(users))
  // The choices in the demo app: "Monday, 9 am", which somebody else has taken, "Monday, 4 pm" and "Walk in any day".
  expect(taken).toEqual([expect.anything(), expect.arrayContaining(uids), uids])
  expect(taken?.[1]).toHaveLength(2)
})
