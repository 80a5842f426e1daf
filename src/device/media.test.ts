import {Platform} from 'react-native'

const mockLaunch = jest.fn()
jest.mock('expo-image-picker', () => ({
  launchImageLibraryAsync: mockLaunch,
  UIImagePickerPreferredAssetRepresentationMode: {},
}))

test('in browsers, recognizes pictures that some phones or other browsers can’t show', async () => {
  jest.replaceProperty(Platform, 'OS', 'web')
  const {chooseMedia} = await import('./media')
  const isForAll = async (mimeType: string, width = 40) => {
    mockLaunch.mockResolvedValue({assets: [{uri: 'blob:1', width, mimeType}]})
    return (await chooseMedia('images', /* withCamera */ false))?.isWidelySupported
  }
  expect(await isForAll('image/png')).toBe(true)
  // The picker returns the width 0 if the browser can't show the picture.
  expect(await isForAll('image/png', 0)).toBe(false)
  expect(await isForAll('image/heic')).toBe(false)
  expect(await isForAll('image/svg+xml')).toBe(false)
})
