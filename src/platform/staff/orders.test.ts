import {changeOrder, commandFor, type ReleaseOrder} from './orders'

const chosen = ['k12web', 'ridgecombe']

test.each<[ReleaseOrder, string]>([
  [{selection: chosen}, ''],
  [{action: 'publish', selection: chosen}, ''],
  [{action: 'publish', publishType: 'specific', selection: []}, ''],
  [{action: 'publish', publishType: 'specific', selection: chosen}, 'publish k12web,ridgecombe'],
  [{action: 'publish', publishType: 'allWeb', selection: chosen}, 'publish web'],
  [{action: 'publish', publishType: 'allLindenleaf', selection: []}, 'publishlindenleaf'],
  [{action: 'publish', publishType: 'all', selection: chosen}, 'publish'],
  [{action: 'build', selection: chosen}, ''],
  [{action: 'build', platform: 'ios', selection: []}, ''],
  [{action: 'build', platform: 'both', selection: chosen}, 'build k12web,ridgecombe'],
  [{action: 'submit', platform: 'android', selection: chosen}, 'submitandroid k12web,ridgecombe'],
])('%j is the command "%s"', (order, command) => {
  expect(commandFor(order)).toBe(command)
})

test('choosing to build removes web pages, and keeps the other choices', () => {
  const order: ReleaseOrder = {action: 'publish', publishType: 'specific', platform: 'ios', selection: chosen}
  expect(changeOrder(order, {action: 'build'})).toEqual({action: 'build', platform: 'ios', selection: ['ridgecombe']})
})
