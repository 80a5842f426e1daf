import {Rex} from '#/services/Rex'
import {inColor, ofType} from './bannerColors'
import {editedBanner} from './editedBanner'

jest.mock('#/data/backend', () => ({}))

const bannerMessage = {informational: '#cfe3f5', urgent: '#b3261e'}
jest.spyOn(Rex, 'getConfig').mockReturnValue({colors: {bannerMessage}})

const older = () => editedBanner({active: 'yes', type: 'urgent', text: 'Snow day'})

test.each([
  ['an older banner looks as before', older(), 'urgent', '#b3261e', 'white', undefined],
  ['a type brings its colours', ofType(older(), 'informational'), 'informational', '#cfe3f5', 'black', '#dea300'],
  ['a veil counts as dark', ofType(older(), 'translucent'), 'translucent', 'rgba(0,0,0,0.3)', 'white', 'white'],
  [
    'any colour leaves type and button',
    inColor(ofType(older(), 'urgent'), '#fff'),
    'urgent',
    '#fff',
    'black',
    'darkred',
  ],
  ['no colour leaves the text', ofType(inColor(older(), '#fff'), 'fun'), 'fun', undefined, 'black', 'green'],
])('%s', (_, banner, type, backgroundColor, text, button) => {
  expect(banner).toMatchObject({text: 'Snow day', type, textItem: {text: 'Snow day', style: {color: text}}})
  expect([banner.backgroundColor, banner.buttonItem.color]).toEqual([backgroundColor, button])
})
