import {Rex} from '#/services/Rex'
import {inColor, ofType} from './bannerColors'
import {editedBanner} from './editedBanner'

jest.mock('#/data/backend', () => ({}))

const bannerMessage = {informational: '#cfe3f5', urgent: '#b3261e'}
jest.spyOn(Rex, 'getConfig').mockReturnValue({colors: {bannerMessage}})

const older = () => editedBanner({active: 'yes', type: 'urgent', text: 'Snow day'})

test.each([
  ['an older banner keeps its look', older(), 'urgent', '#b3261e', 'white', undefined],
  ['a type sets its colours', ofType(older(), 'informational'), 'informational', '#cfe3f5', 'black', '#dea300'],
  [
    'a translucent background counts as dark',
    ofType(older(), 'translucent'),
    'translucent',
    'rgba(0,0,0,0.3)',
    'white',
    'white',
  ],
  [
    'a custom colour changes neither type nor button',
    inColor(ofType(older(), 'urgent'), '#fff'),
    'urgent',
    '#fff',
    'black',
    'darkred',
  ],
  [
    'a type without a colour keeps the text colour',
    ofType(inColor(older(), '#fff'), 'fun'),
    'fun',
    undefined,
    'black',
    'green',
  ],
])('%s', (_, banner, type, backgroundColor, text, button) => {
  expect(banner).toMatchObject({text: 'Snow day', type, textItem: {text: 'Snow day', style: {color: text}}})
  expect([banner.backgroundColor, banner.buttonItem.color]).toEqual([backgroundColor, button])
})
