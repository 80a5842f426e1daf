import {portalInLink} from './deepLink'

const portals = [
  {navName: 'lunch', portalType: 'dynamic'},
  {navName: 'food', portalType: 'native'},
]

test.each([
  ['https://app.example.org/screen?type=dynamic&navName=lunch', 'lunch'],
  ['vantilo://screen?type=dynamic&navName=lunch', 'lunch'],
  ['vantilo:///screen?type=native&navName=food', 'food'],
  ['https://app.example.org/?type=dynamic&navName=lunch', undefined],
  ['https://screen/?type=dynamic&navName=lunch', undefined],
  ['vantilo://screen?type=native&navName=lunch', undefined],
  ['vantilo://screen?type=native&navName=superAdminDashboard', undefined],
  ['vantilo://screen', undefined],
  ['screen', undefined],
])('%s opens %s', (url, navName) => {
  expect(portalInLink(url, portals)?.navName).toBe(navName)
})
