import {changeOptions, commandFor, type ReleaseOptions} from './releaseOptions'

/** A web page and a store build. */
const selection = ['k12web', 'ridgecombe']
const storeBuilds = ['ridgecombe', 'lindenleaf']

test.each<[ReleaseOptions, string]>([
  [{selection}, ''],
  [{action: 'publish', selection}, ''],
  [{action: 'publish', publishType: 'specific', selection: []}, ''],
  [{action: 'publish', publishType: 'specific', selection}, 'publish k12web,ridgecombe'],
  [{action: 'publish', publishType: 'allWeb', selection}, 'publish web'],
  [{action: 'publish', publishType: 'allLindenleaf', selection: []}, 'publishlindenleaf'],
  [{action: 'publish', publishType: 'all', selection}, 'publish'],
  [{action: 'build', selection: storeBuilds}, ''],
  [{action: 'build', platform: 'ios', selection: []}, ''],
  [{action: 'build', platform: 'both', selection: storeBuilds}, 'build ridgecombe,lindenleaf'],
  [{action: 'submit', platform: 'android', selection: storeBuilds}, 'submitandroid ridgecombe,lindenleaf'],
])('the options %j give the command "%s"', (options, command) => {
  expect(commandFor(options)).toBe(command)
})

test('switching from publishing to building removes web pages from the selection, and keeps the platform', () => {
  const options: ReleaseOptions = {action: 'publish', publishType: 'specific', platform: 'ios', selection}
  expect(changeOptions(options, {action: 'build'})).toEqual({
    action: 'build',
    platform: 'ios',
    selection: ['ridgecombe'],
  })
})
