import {clientAs} from './testClients'

test('adding or removing the phone question keeps the other questions', async () => {
  const {Database} = await clientAs('creator@example.org')
  const own = {allergies: {title: 'Allergies', required: true}}
  await Database.updateUserAccountFields({...own, phoneNumber: {title: 'Mobile', icon: 'call', sortOrder: 3}})
  expect(await Database.fetchPhoneQuestion()).toBe('optional')

  await Database.setPhoneQuestion('required')
  expect((await Database.fetchUserAccountFields()).fields).toEqual({
    ...own,
    phoneNumber: {required: true, title: 'Phone Number'},
  })
  await Database.setPhoneQuestion('off')
  expect((await Database.fetchUserAccountFields()).fields).toEqual(own)
})
