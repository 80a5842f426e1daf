import {clientAs} from './testClients'

test('both members who choose a time slot at the same moment get a place; free text takes no place', async () => {
  const campus = 'FallowmereCollege'
  const phones = [await clientAs('member@example.org', campus), await clientAs('lucia@example.org', campus)]
  const timeSlots = ['COVIDTestAppointment', 'timeSlotOptions'] as const
  await Promise.all(phones.map(({Database}) => Database.reservePlace(...timeSlots, 'Monday, 4 pm')))
  for (const {Database} of phones) await Database.reservePlace(...timeSlots, 'Walk in any day')
  await phones[0]?.Database.reservePlace(...timeSlots, 'Whenever it rains')

  const uids = phones.map(({auth}) => auth.currentUser?.uid)
  const choices = await phones[0]?.Database.fetchPlaceChoices(...timeSlots)
  const takers = choices?.map(({users = '[]'}) => JSON.parse(users))
  expect(takers).toEqual([
    // "Monday, 9 am", which another member has taken in the demo data.
    expect.anything(),
    // "Monday, 4 pm". Either member may have been first.
    expect.arrayContaining(uids),
    // "Walk in any day", chosen by one member after the other.
    uids,
  ])
  expect(takers?.[1]).toHaveLength(2)
})
