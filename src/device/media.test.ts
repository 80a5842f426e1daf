import {Platform} from 'react-native'

const mockLaunch = jest.fn()
jest.mock('expo-image-picker', () => ({
  launchImageLibraryAsync: mockLaunch,
  UIImagePickerPreferredAssetRepresentationMode: {},
}))

test('in browsers, pictures that phones or other browsers may not show are recognized', async () => {
  jest.replaceProperty(Platform, 'OS', 'web')
  const {chooseMedia} = await import('./media')
  const chosen = async (mimeType: string, width = 40) => {
    mockLaunch.mockResolvedValue({assets: [{uri: 'blob:1', width, mimeType}]})
    return (await chooseMedia('images', false))?.isForAll
  }
  expect(await chosen('image/png')).toBe(true)
  expect(await chosen('image/png', 0)).toBe(false)
  expect(await chosen('image/heic')).toBe(false)
  expect(await chosen('image/svg+xml')).toBe(false)
})
