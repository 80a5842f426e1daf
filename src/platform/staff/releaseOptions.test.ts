import {changeOptions, commandFor, type ReleaseOptions} from './releaseOptions'

const selection = ['k12web', 'ridgecombe']

test.each<[ReleaseOptions, string]>([
  [{selection}, ''],
  [{action: 'publish', selection}, ''],
  [{action: 'publish', publishType: 'specific', selection: []}, ''],
  [{action: 'publish', publishType: 'specific', selection}, 'publish k12web,ridgecombe'],
  [{action: 'publish', publishType: 'allWeb', selection}, 'publish web'],
  [{action: 'publish', publishType: 'allLindenleaf', selection: []}, 'publishlindenleaf'],
  [{action: 'publish', publishType: 'all', selection}, 'publish'],
  [{action: 'build', selection}, ''],
  [{action: 'build', platform: 'ios', selection: []}, ''],
  [{action: 'build', platform: 'both', selection}, 'build k12web,ridgecombe'],
  [{action: 'submit', platform: 'android', selection}, 'submitandroid k12web,ridgecombe'],
])('%j is the command "%s"', (options, command) => {
  expect(commandFor(options)).toBe(command)
})

test('choosing to build removes web pages, and keeps the other choices', () => {
  const options: ReleaseOptions = {action: 'publish', publishType: 'specific', platform: 'ios', selection}
  expect(changeOptions(options, {action: 'build'})).toEqual({
    action: 'build',
    platform: 'ios',
    selection: ['ridgecombe'],
  })
})
