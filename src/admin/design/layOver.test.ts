import {layOver} from './layOver'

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
