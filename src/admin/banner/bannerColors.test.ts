import {Rex} from '#/services/Rex'
import {withColor, withType} from './bannerColors'
import {editedBanner} from './editedBanner'

jest.mock('#/data/backend', () => ({}))

const bannerMessage = {informational: '#cfe3f5', urgent: '#b3261e'}
jest.spyOn(Rex, 'getConfig').mockReturnValue({colors: {bannerMessage}})

/** A banner that an older version of the program stored without colours, as the editor completes it. */
const olderBanner = () => editedBanner({active: 'yes', type: 'urgent', text: 'Snow day'})

test.each([
  ['an older banner keeps its look', olderBanner(), 'urgent', '#b3261e', 'white', undefined],
  ['a type sets its colours', withType(olderBanner(), 'informational'), 'informational', '#cfe3f5', 'black', '#dea300'],
  [
    'a translucent background counts as dark',
    withType(olderBanner(), 'translucent'),
    'translucent',
    'rgba(0,0,0,0.3)',
    'white',
    'white',
  ],
  [
    'a custom colour changes neither type nor button',
    withColor(withType(olderBanner(), 'urgent'), '#fff'),
    'urgent',
    '#fff',
    'black',
    'darkred',
  ],
  [
    'a type for which the app has no colour keeps the text colour',
    withType(withColor(olderBanner(), '#fff'), 'fun'),
    'fun',
    undefined,
    'black',
    'green',
  ],
])('%s', (_, banner, type, backgroundColor, textColor, buttonColor) => {
  expect(banner).toMatchObject({text: 'Snow day', type, textItem: {text: 'Snow day', style: {color: textColor}}})
  expect([banner.backgroundColor, banner.buttonItem.color]).toEqual([backgroundColor, buttonColor])
})
