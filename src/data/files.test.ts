import {generateUploadedFileName, uriToBlob} from './files'

jest.mock('./backend', () => ({}))
jest.mock('./signIn', () => ({getUserID: () => 'nora'}))

test.each([
  ['https://example.org/trip/Photo.PNG?size=1.5', 'png', ''],
  ['file:///cache/photo.jpeg', 'jpeg', ''],
  ['file:///cache/photo', 'jpg', ''],
  [null, 'jpg', ''],
  // A browser's URL of a picked file.
  ['blob:http://127.0.0.1:8080/5e2a-91', 'mp4', 'video/mp4'],
  ['blob:http://127.0.0.1:8080/5e2a-91', 'jpg', 'application/vnd.unknown'],
])('%s is uploaded as .%s', (source, extension, type) => {
  expect(generateUploadedFileName(source, false, type)).toMatch(new RegExp(`^/uploads/nora-\\d+-\\d+\\.${extension}$`))
  // For pictures that members post in a feed.
  expect(generateUploadedFileName(source, true, type)).toMatch(
    new RegExp(`^/userUploads/nora/\\d+-\\d+\\.${extension}$`),
  )
})

test.each(['https://example.org/photo.png', 'file:///cache/photo.png'])(
  'an upload fails if nothing can be loaded from %s',
  async source => {
    const fetch = jest.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('Not found', {status: 404}))
    await expect(uriToBlob(source)).rejects.toThrow('uriToBlob failed')
    fetch.mockRejectedValue(new TypeError('No network'))
    await expect(uriToBlob(source)).rejects.toThrow('uriToBlob failed')
    fetch.mockRestore()
  },
)
