import {layOver, settingsWith, withNickname} from './layOver'

test('changes lie over what others stored meanwhile', () => {
  const stored = {names: {full: 'Oak', nickname: 'O'}, chatEnabled: true, colors: {navbar: 'red', text: 'blue'}}
  const changes = layOver(layOver({}, {colors: {text: 'black'}}), {
    colors: {button: 'green'},
    appDesigner: {name: 'Bo'},
  })
  expect(layOver(stored, changes)).toEqual({
    ...stored,
    colors: {navbar: 'red', text: 'black', button: 'green'},
    appDesigner: {name: 'Bo'},
  })
})

test('a nickname that is the name follows it, until somebody chooses one', () => {
  const nicknameOf = (nickname: string, changes: {full?: string; nickname?: string}) =>
    settingsWith({names: changes}, {names: {full: 'Oak', nickname}}).names?.nickname
  expect([
    nicknameOf('Oak', {full: 'Elm'}),
    nicknameOf('O', {full: 'Elm'}),
    nicknameOf('Oak', {full: 'Elm', nickname: ''}),
    nicknameOf('Oak', {}),
  ]).toEqual(['Elm', 'O', '', 'Oak'])
})

test('an emptied nickname is stored as the name, which may be empty itself', () => {
  const stored = [{full: 'Oak', nickname: ' '}, {full: 'Oak'}, {full: 'Oak', nickname: 'O'}, {full: '', nickname: ''}]
  const nicknames = stored.map(names => withNickname({names}).names?.nickname)
  expect(nicknames).toEqual(['Oak', 'Oak', 'O', ''])
})
