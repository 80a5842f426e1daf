import {editedSettings, mergeSettings, withNickname} from './mergeSettings'

test('changes are merged into the settings that others have stored', () => {
  const stored = {names: {full: 'Oak', nickname: 'O'}, chatEnabled: true, colors: {navbar: 'red', text: 'blue'}}
  const changes = mergeSettings(mergeSettings({}, {colors: {text: 'black'}}), {
    colors: {button: 'green'},
    appDesigner: {name: 'Bo'},
  })
  expect(mergeSettings(stored, changes)).toEqual({
    ...stored,
    colors: {navbar: 'red', text: 'black', button: 'green'},
    appDesigner: {name: 'Bo'},
  })
})

test('a nickname that equals the name changes with it, unless the admin enters one', () => {
  const nicknameOf = (nickname: string, changes: {full?: string; nickname?: string}) =>
    editedSettings({names: changes}, {names: {full: 'Oak', nickname}}).names?.nickname
  expect([
    nicknameOf('Oak', {full: 'Elm'}),
    nicknameOf('O', {full: 'Elm'}),
    nicknameOf('Oak', {full: 'Elm', nickname: ''}),
    nicknameOf('Oak', {}),
  ]).toEqual(['Elm', 'O', '', 'Oak'])
})

test.each([
  [
    {full: 'Oak', nickname: ' '},
    {full: 'Oak', nickname: 'Oak'},
  ],
  [{full: 'Oak'}, {full: 'Oak', nickname: 'Oak'}],
  [
    {full: 'Oak', nickname: 'O'},
    {full: 'Oak', nickname: 'O'},
  ],
  [
    {full: ' ', nickname: ''},
    {full: '', nickname: 'Elm'},
  ],
])('an app always has a nickname: %j', (names, expected) => {
  expect(withNickname({names}, {names: {full: 'The Elms', nickname: 'Elm'}})).toEqual({names: expected})
})
