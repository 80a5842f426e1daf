import {clientAs} from './testClients'

test('changing or removing the phone question of the sign-up form keeps its other questions', async () => {
  const {Database} = await clientAs('creator@example.org')
  const others = {allergies: {title: 'Allergies', required: true}}
  await Database.updateUserAccountFields({...others, phoneNumber: {title: 'Mobile', icon: 'call', sortOrder: 3}})
  expect(await Database.fetchPhoneQuestion()).toBe('optional')

  await Database.setPhoneQuestion('required')
  expect((await Database.fetchUserAccountFields()).fields).toEqual({
    ...others,
    phoneNumber: {required: true, title: 'Phone Number'},
  })
  await Database.setPhoneQuestion('off')
  expect((await Database.fetchUserAccountFields()).fields).toEqual(others)
})
